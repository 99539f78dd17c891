# The engine's libraries for the browser, in place of Debian's packages.
file(GLOB library_recipe CONFIGURE_DEPENDS web/libraries/*)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${library_recipe})
execute_process(COMMAND ${CMAKE_SOURCE_DIR}/web/libraries/build.sh OUTPUT_VARIABLE LIBRARIES
  OUTPUT_STRIP_TRAILING_WHITESPACE COMMAND_ERROR_IS_FATAL ANY)

file(GLOB PLATFORM_SOURCES CONFIGURE_DEPENDS web/engine/*.cpp)
set(ASSETS_FOLDER /assets)  # in the page's virtual file system, filled by packs.js
set(BAKED_FOLDER /baked)

add_compile_options(-fwasm-exceptions -Wno-unused-command-line-argument)
add_compile_definitions(SPDLOG_FMT_EXTERNAL)
include_directories(web/include)
include_directories(SYSTEM ${LIBRARIES}/include ${LIBRARIES}/include/freetype2 ${LIBRARIES}/include/harfbuzz
  ${LIBRARIES}/include/fribidi)

add_library(platform INTERFACE)
target_link_options(platform INTERFACE -fwasm-exceptions "SHELL:-s SUPPORT_LONGJMP=wasm"
  "SHELL:-s ALLOW_MEMORY_GROWTH=1" "SHELL:-s INITIAL_MEMORY=134217728"
  "SHELL:-s MIN_WEBGL_VERSION=2" "SHELL:-s MAX_WEBGL_VERSION=2"
  -lopenal "SHELL:--js-library \"${CMAKE_SOURCE_DIR}/web/libraries/openal.js\"")
# Limits inlining. Otherwise all static initializers become one function of a megabyte, and browsers take seconds to
# optimize it.
target_link_options(platform INTERFACE "SHELL:-s BINARYEN_EXTRA_PASSES=--one-caller-inline-max-function-size=300")
set(libraries SDL2 box2d png z zstd freetype harfbuzz fribidi sndfile vorbis ogg pugixml fmt)
if(EXISTS ${LIBRARIES}/lib/libweb++.a)
  add_compile_options(-nostdinc++ "SHELL:-isystem ${LIBRARIES}/include/c++/v1")
  add_compile_definitions(_LIBCPP_ENABLE_EXPERIMENTAL)  # ranges are experimental in libc++ 15
  list(APPEND libraries web++)
endif()
foreach(library ${libraries})
  target_link_libraries(platform INTERFACE ${LIBRARIES}/lib/lib${library}.a)
endforeach()
