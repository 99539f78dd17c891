globalThis.fetch = undefined;  // emscripten 3.1.6 would load the program with it, as in a page
// The program sees the shell's variables, such as QUILLFIRE_ASSETS.
Module.preRun = () => Object.assign(ENV, process.env);
Module.keepFiles = () => {};
