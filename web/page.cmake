# Builds the web page for ./phone and web/test/run.
include(web/unity.cmake)
add_executable(quillfire web/main.cpp web/developer/state.cpp)
target_link_libraries(quillfire PRIVATE game engine devtools)  # pack.py and the tests play scripts
target_link_options(quillfire PRIVATE "SHELL:-s ENVIRONMENT=web,node" "SHELL:-s FORCE_FILESYSTEM=1" -lidbfs.js
  "SHELL:-s EXPORTED_RUNTIME_METHODS=FS,IDBFS,addRunDependency,removeRunDependency,ccall")
set_target_properties(quillfire PROPERTIES LINK_DEPENDS ${CMAKE_SOURCE_DIR}/web/libraries/openal.js)

add_custom_target(page ALL DEPENDS quillfire USES_TERMINAL VERBATIM
  COMMAND ${CMAKE_SOURCE_DIR}/web/pack.py ${CMAKE_SOURCE_DIR}/assets ${CMAKE_SOURCE_DIR}/build/baked
    ${CMAKE_BINARY_DIR} ${CMAKE_BINARY_DIR}/page)

enable_testing()
foreach(name first_day trouble server)
  add_test(NAME page.${name} COMMAND node ${CMAKE_SOURCE_DIR}/web/test/${name}.mjs ${CMAKE_BINARY_DIR}/page)
  set_tests_properties(page.${name} PROPERTIES TIMEOUT 600 ENVIRONMENT PICTURES=${CMAKE_BINARY_DIR}/pictures)
endforeach()

file(GLOB PLAY_SCRIPTS CONFIGURE_DEPENDS tests/play/*.txt)
foreach(script ${PLAY_SCRIPTS})
  get_filename_component(name ${script} NAME_WE)
  add_test(NAME page.${name} COMMAND node ${CMAKE_SOURCE_DIR}/web/test/play.mjs ${CMAKE_BINARY_DIR}/page ${script})
  set_tests_properties(page.${name} PROPERTIES TIMEOUT 600)
endforeach()
