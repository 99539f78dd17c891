# What the engine stands on in a web page; the counterpart of Debian's own libraries.
file(GLOB library_recipe CONFIGURE_DEPENDS web/libraries/*)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${library_recipe})
execute_process(COMMAND ${CMAKE_SOURCE_DIR}/web/libraries/build.sh OUTPUT_VARIABLE LIBRARIES
  OUTPUT_STRIP_TRAILING_WHITESPACE COMMAND_ERROR_IS_FATAL ANY)

file(GLOB PLATFORM_SOURCES CONFIGURE_DEPENDS web/engine/*.cpp)
set(ASSETS_FOLDER /assets)  # in the page's memory; packs.js puts them there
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
# Else all that runs before main becomes one function of a megabyte, which browsers then optimize for seconds.
target_link_options(platform INTERFACE "SHELL:-s BINARYEN_EXTRA_PASSES=--one-caller-inline-max-function-size=300")
set(libraries SDL2 box2d png z zstd freetype harfbuzz fribidi sndfile vorbis ogg pugixml fmt)
if(EXISTS ${LIBRARIES}/lib/libweb++.a)
  add_compile_options(-nostdinc++ "SHELL:-isystem ${LIBRARIES}/include/c++/v1")
  add_compile_definitions(_LIBCPP_ENABLE_EXPERIMENTAL)  # libc++ 15 counts its ranges among the experiments
  list(APPEND libraries web++)
endif()
foreach(library ${libraries})
  target_link_libraries(platform INTERFACE ${LIBRARIES}/lib/lib${library}.a)
endforeach()
