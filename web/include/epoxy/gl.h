// The browser gives OpenGL ES 3 itself.
#pragma once

#include <GLES3/gl3.h>
#define glFlush()  // the browser sends everything off after each frame
