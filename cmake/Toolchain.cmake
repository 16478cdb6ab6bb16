# Compiler settings, mold, ccache and precompiled headers.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

option(BUILD_TESTING "Build the tests" ON)
option(BUILD_BENCHMARKS "Build bench/" ON)
option(BATCHES "Compile the files of a folder together" ON)
set(SANITIZE "" CACHE STRING "Sanitizers to build with, as in -fsanitize=")

# Assertions stay on in every build.
set(CMAKE_CXX_FLAGS_RELEASE "-O2")
# The optimiser takes half of the compiler's time; quick builds do without it, but for the world library.
set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g1")

add_library(build_options INTERFACE)
target_compile_options(build_options INTERFACE
  -Wall -Wextra -Wno-missing-field-initializers -Wno-unused-parameter
  -ffp-contract=off)
# GCC makes the game; the thread sanitizer is Clang's. The first option of each is for the compiler's cache.
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  target_compile_options(build_options INTERFACE -fpch-preprocess -Winvalid-pch)
else()
  target_compile_options(build_options INTERFACE "SHELL:-Xclang -fno-pch-timestamp"
    -Wno-deprecated-declarations -Wno-overloaded-virtual -Wno-potentially-evaluated-expression)
endif()
if(SANITIZE)
  add_compile_options(-O1 -g1 -fsanitize=${SANITIZE} -fno-omit-frame-pointer -fno-sanitize-recover=undefined)
  add_link_options(-fsanitize=${SANITIZE})
  add_compile_definitions(SANITIZED=1)
endif()
if(SANITIZE STREQUAL "thread")
  add_compile_definitions(THREADS_SANITIZED=1)
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# A second work tree compiles from the cache: paths below the tree are hashed relative to it.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env
    CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_INODECACHE=1
    CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
    ${CCACHE})
endif()

# Every target precompiles the same few heavy standard headers.
function(precompile target)
  target_precompile_headers(${target} PRIVATE "${CMAKE_SOURCE_DIR}/cmake/precompiled.h" ${ARGN})
endfunction()

# Files of one folder include much the same headers, so they are compiled together, a dozen at a time. Names that are
# private to a file must therefore differ within its folder. A file that opens an enumeration for all its lines stays
# alone.
function(compile_in_batches target)
  if(NOT BATCHES)
    return()
  endif()
  get_target_property(sources ${target} SOURCES)
  set(batches)
  foreach(source ${sources})
    file(RELATIVE_PATH path "${CMAKE_SOURCE_DIR}" "${source}")
    get_filename_component(folder "${path}" DIRECTORY)
    string(MAKE_C_IDENTIFIER "${folder}" folder)
    if(NOT DEFINED count_${folder})
      set(count_${folder} 0)
    endif()
    math(EXPR number "${count_${folder}} / 12")
    math(EXPR count_${folder} "${count_${folder}} + 1")
    file(STRINGS "${source}" opens_names REGEX "^using enum " LIMIT_COUNT 1)
    if(opens_names)
      continue()
    endif()
    set_source_files_properties("${source}" PROPERTIES HEADER_FILE_ONLY ON)
    list(APPEND batches ${folder}_${number})
    # Relative paths keep the batch the same in every work tree, for the compiler's cache.
    string(APPEND text_${folder}_${number} "#include \"${path}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES batches)
  foreach(batch ${batches})
    file(CONFIGURE OUTPUT "batches/${batch}.cpp" CONTENT "${text_${batch}}")
    target_sources(${target} PRIVATE "${CMAKE_BINARY_DIR}/batches/${batch}.cpp")
  endforeach()
  target_include_directories(${target} PRIVATE "${CMAKE_SOURCE_DIR}")
  if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
    target_compile_options(${target} PRIVATE -Wno-subobject-linkage)
  endif()
endfunction()
