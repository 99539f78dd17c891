// The browser provides OpenGL ES 3 itself.
#pragma once

#include <GLES3/gl3.h>
#define glFlush()  // the browser flushes after each frame
