import { Component, type ReactNode } from 'react';

type Props = { failure: (retry: () => void) => ReactNode; children: ReactNode };

/** Shows the failure in place of content that can't be drawn. Without it, React would take away the whole application. */
export class ErrorBoundary extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override render() {
    const { failure, children } = this.props;
    return this.state.hasFailed ? failure(() => this.setState({ hasFailed: false })) : children;
  }
}
