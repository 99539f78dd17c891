// Some browsers compile each function of a program at its first call, which causes hitches at the first explosion and
// the first victory. So this worker calls the functions that the first levels need (pack.py lists them) before the game
// does. It uses an instance of the program that is discarded afterwards. The game's instance shares the compiled code.

// callAtEndOfStack() calls this many functions per run. In a longer run, the browser would optimize callAtEndOfStack(),
// which changes its stack usage.
const together = 500;

// An empty function, called in the same way as the game's functions. It shows how many arguments fit on the stack.
const nothing = new Uint8Array(
  [0, 97, 115, 109, 1, 0, 0, 0, 1, 4, 1, 96, 0, 0, 3, 2, 1, 0, 7, 5, 1, 1, 102, 0, 0, 10, 4, 1, 2, 0, 11]);
const {f: doNothing} = new WebAssembly.Instance(new WebAssembly.Module(nothing)).exports;

// The game's functions must be compiled, but not executed. So they are called at the very end of the stack, with the
// largest number of arguments that doNothing() can still take there. A function that needs more stack than doNothing()
// fails with a stack overflow before its first instruction, so only the smallest functions run. The argument "-1"
// converts to every type of number and is no valid address.
const fillings = Array.from({length: 100}, (_, length) => Array(length).fill('-1'));
let functions, next = 0, end = 0;
function callAtEndOfStack() {
  try { callAtEndOfStack(); } catch {}
  if (next === end) return;
  let most = 0;
  try { for (; most + 1 < fillings.length; ++most) doNothing(...fillings[most + 1]); } catch {}
  if (most === 0) return;  // the stack is too full for even one argument; the outer call has more room
  while (next < end) try { functions.get(next++)(...fillings[most]); } catch {}
}

onmessage = async ({data: program}) => {
  const given = {};
  for (const {module, name} of WebAssembly.Module.imports(program)) (given[module] ??= {})[name] = () => 0;
  ({functions} = (await WebAssembly.instantiate(program, given)).exports);
  Error.stackTraceLimit = 0;
  while (end < functions.length) {
    [next, end] = [end, Math.min(end + together, functions.length)];
    callAtEndOfStack();
  }
  close();
};
