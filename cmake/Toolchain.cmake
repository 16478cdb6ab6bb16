# Compiler settings, mold, ccache and precompiled headers.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

option(BUILD_TESTING "Build the tests" ON)
option(BUILD_BENCHMARKS "Build bench/" ON)
set(SANITIZE "" CACHE STRING "Sanitizers to build with, as in -fsanitize=")

# Assertions stay on in every build.
set(CMAKE_CXX_FLAGS_RELEASE "-O2")
# The optimiser takes half of the compiler's time; quick builds do without it, but for the world library.
set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g1")

add_library(build_options INTERFACE)
target_compile_options(build_options INTERFACE
  -Wall -Wextra -Wno-missing-field-initializers -Wno-unused-parameter
  -ffp-contract=off -fpch-preprocess -Winvalid-pch)
if(SANITIZE)
  add_compile_options(-O1 -g1 -fsanitize=${SANITIZE} -fno-omit-frame-pointer -fno-sanitize-recover=undefined)
  add_link_options(-fsanitize=${SANITIZE})
  add_compile_definitions(SANITIZED=1)
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# A second work tree compiles from the cache: paths below the tree are hashed relative to it.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
    CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
    CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
    ${CCACHE})
endif()

# Every target precompiles the same few heavy standard headers.
function(precompile target)
  target_precompile_headers(${target} PRIVATE "${CMAKE_SOURCE_DIR}/cmake/precompiled.h" ${ARGN})
endfunction()
