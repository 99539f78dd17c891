# The page, and the play scripts' driver with the page's code. ./phone calls this.
set_property(GLOBAL PROPERTY JOB_POOLS one_at_a_time=1)  # each link takes some gigabytes
set(CMAKE_JOB_POOL_LINK one_at_a_time)

add_executable(quillfire web/main.cpp)
target_link_libraries(quillfire PRIVATE game engine)
target_link_options(quillfire PRIVATE "SHELL:-s ENVIRONMENT=web" "SHELL:-s FORCE_FILESYSTEM=1" -lidbfs.js
  "SHELL:-s EXPORTED_RUNTIME_METHODS=FS,IDBFS,addRunDependency,removeRunDependency,ccall")
if(DEVELOPER)
  target_sources(quillfire PRIVATE web/developer/state.cpp)
  target_link_libraries(quillfire PRIVATE devtools)
  target_compile_definitions(quillfire PRIVATE QUILLFIRE_DEVELOPER)
endif()

add_custom_target(page ALL DEPENDS quillfire USES_TERMINAL
  COMMAND ${CMAKE_SOURCE_DIR}/web/pack.py ${CMAKE_SOURCE_DIR}/assets ${CMAKE_SOURCE_DIR}/build/baked
    ${CMAKE_BINARY_DIR} ${CMAKE_BINARY_DIR}/page)

# node drive.js SCRIPT plays as build/drive does.
add_executable(drive EXCLUDE_FROM_ALL game/drive.cpp)
target_link_libraries(drive PRIVATE game devtools engine)
target_link_options(drive PRIVATE "SHELL:-s ENVIRONMENT=node" "SHELL:-s NODERAWFS=1" "SHELL:-s EXIT_RUNTIME=1"
  "SHELL:--pre-js ${CMAKE_SOURCE_DIR}/web/developer/node.js")

enable_testing()
add_test(NAME page.first_day COMMAND node ${CMAKE_SOURCE_DIR}/web/test/first_day.mjs ${CMAKE_BINARY_DIR}/page)
set_tests_properties(page.first_day PROPERTIES TIMEOUT 600 ENVIRONMENT PICTURES=${CMAKE_BINARY_DIR}/pictures)
