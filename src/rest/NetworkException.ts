import { AppException } from '../base/AppException.ts';

/** A failed request to the web application. Its text form is the message alone. */
export class NetworkException extends AppException {
  constructor(message = 'Something went wrong, please try again!') {
    super(message);
  }

  override toString() {
    return this.message;
  }
}

export class NoInternetException extends NetworkException {
  constructor() {
    super('No internet connection found!');
  }
}

export class ServerConnectionException extends NetworkException {
  constructor() {
    super("Couldn't connect with server. Please try again.");
  }
}
