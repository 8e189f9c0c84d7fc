import { createContext, use } from 'react';
import { BehaviorSubject } from 'rxjs';

export const ShownContext = createContext(new BehaviorSubject(true));

/** Whether the tab that this component stands in is the open one; outside tabs that is always so. */
export const useShown = () => use(ShownContext);
