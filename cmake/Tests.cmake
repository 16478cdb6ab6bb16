# Each folder of tests/ is one program, each test case one entry of CTest.
enable_testing()
include(GoogleTest)
find_program(symbolizer llvm-symbolizer)  # which the thread sanitizer doesn't find by itself
set(test_environment
  "TSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/cmake/tsan.supp die_after_fork=0 external_symbolizer_path=${symbolizer}")

# What tests of the game have in common.
sources_of(support_sources tests/support)
add_library(test_support STATIC ${support_sources})
target_include_directories(test_support PUBLIC tests)
target_compile_definitions(test_support PUBLIC SOURCE_ASSETS="${CMAKE_SOURCE_DIR}/assets")
target_link_libraries(test_support PRIVATE build_options engine_packages shared PkgConfig::LZ4 PkgConfig::EXPAT fmt::fmt
  GTest::gmock)
target_compile_options(test_support PRIVATE -O0)
precompile(test_support <gmock/gmock.h> <gtest/gtest.h>)
compile_in_batches(test_support)

file(GLOB test_folders CONFIGURE_DEPENDS LIST_DIRECTORIES true RELATIVE "${CMAKE_SOURCE_DIR}/tests" "${CMAKE_SOURCE_DIR}/tests/*")
foreach(area ${test_folders})
  sources_of(test_sources tests/${area})
  if(NOT test_sources OR area STREQUAL "support")
    continue()
  endif()
  add_executable(test_${area} ${test_sources})
  target_include_directories(test_${area} PRIVATE tests)
  target_compile_definitions(test_${area} PRIVATE SOURCE_ASSETS="${CMAKE_SOURCE_DIR}/assets")
  if(area STREQUAL "shared")
    target_link_libraries(test_${area} PRIVATE build_options shared)
  elseif(area STREQUAL "native")
    target_link_libraries(test_${area} PRIVATE build_options shared NativePlugin)
  elseif(area STREQUAL "engine")
    target_link_libraries(test_${area} PRIVATE build_options engine)
  else()
    target_link_libraries(test_${area} PRIVATE build_options test_support game engine shared NativePlugin)
  endif()
  target_link_libraries(test_${area} PRIVATE GTest::gmock GTest::gtest_main)
  # Assertions gain nothing from the optimiser, which takes half of the compiler's time.
  target_compile_options(test_${area} PRIVATE -O0)
  # The programs that link the whole game are compiled alike, and share one precompiled header.
  if(area MATCHES "^(shared|native|engine)$")
    precompile(test_${area} <gmock/gmock.h> <gtest/gtest.h>)
  else()
    target_precompile_headers(test_${area} REUSE_FROM test_support)
  endif()
  compile_in_batches(test_${area})
  set(seconds 300)
  if(SANITIZE OR area MATCHES "^(whole|minigames)$")
    # The thread sanitizer takes ten times as long; the whole game is a quarter of an hour of play; and where five games
    # wait for each other, a busy machine is very slow.
    set(seconds 1500)
  endif()
  set(cores 1)
  if(area MATCHES "^(together|minigames)$")
    set(cores 2)  # up to five games wait for each other there
  endif()
  gtest_discover_tests(test_${area} TEST_PREFIX "${area}/" DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
    PROPERTIES TIMEOUT ${seconds} PROCESSORS ${cores} ENVIRONMENT "${test_environment}"
    ENVIRONMENT_MODIFICATION LC_ALL=set:C)  # the game speaks the desktop's language, the tests English
endforeach()

add_dependencies(test_transport relay)  # which they start
add_dependencies(test_together relay)

# The graphics driver leaks and races by itself.
if(SANITIZE)
  set(program_arguments -headless)
endif()
add_test(NAME program COMMAND "${CMAKE_SOURCE_DIR}/tests/program.sh" $<TARGET_FILE:ironholm> ${program_arguments})
set_tests_properties(program PROPERTIES TIMEOUT 120)
