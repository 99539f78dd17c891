// Some browsers compile each function of a program when it is first called, so the first blast and the first victory
// hold up the game. Here, beside it, those that pack.py has listed are called before, in an instance of the program
// that is thrown away. What was compiled serves both.
const together = 500;  // what runs longer is optimized itself, and then takes another share of the stack

// It does nothing, but has to be called like all others.
const nothing = new Uint8Array(
  [0, 97, 115, 109, 1, 0, 0, 0, 1, 4, 1, 96, 0, 0, 3, 2, 1, 0, 7, 5, 1, 1, 102, 0, 0, 10, 4, 1, 2, 0, 11]);
const {f: doNothing} = new WebAssembly.Instance(new WebAssembly.Module(nothing)).exports;

// None of them shall really run. So they are called where the stack ends, with as many arguments as doNothing can just
// bear there: whoever needs more room than that is compiled, but never begins. The smallest do; "-1" is a number of any
// kind, and no address.
const fillings = Array.from({length: 100}, (_, length) => Array(length).fill('-1'));
let functions, next = 0, end = 0;
function callAtEndOfStack() {
  try { callAtEndOfStack(); } catch {}
  if (next === end) return;
  let most = 0;
  try { for (; most + 1 < fillings.length; ++most) doNothing(...fillings[most + 1]); } catch {}
  if (most === 0) return;  // too deep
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
