# A room is one folder of the house: a library of its own that sees the folders it uses and no other.
#
# Each room has a view, a folder in the build tree that holds nothing but a link to the room at its
# place in the tree. The view is the room's only include path, so that "engine/core/CoreLoop.h" is
# found by those who link engine_core, and by nobody else.
#
# Whoever uses a room sees what it USES as well. What it names under PRIVATE_USES stays its own affair, and must
# not be included by its headers. A source whose name begins with a small letter is a program's main, not the room's.

add_custom_target(game_libraries)  # all that goes onto a phone

option(TESTS_ONLY "Builds of rooms and programs only what the tests need" OFF)
set(TESTED_FOLDERS "." CACHE STRING "A regular expression for the folders whose tests are built and run")
if(TESTS_ONLY)
    set(only_if_needed EXCLUDE_FROM_ALL)
endif()

# A unity build, for the tests and for the floors that follow `batch_from_here`. The templates in the headers take a
# compiler longer than most sources do, precompiled or not, so three sources are compiled as one: much less time for all,
# and still seconds after one change. The price: an unnamed namespace is shared with the other sources of its folder.
option(BATCHED "Compiles three sources as one" ON)
set(CMAKE_UNITY_BUILD_BATCH_SIZE 3)
if(BATCHED)
    set(batch_options
        -Wno-subobject-linkage  # g++ takes an included source for a header
        -fmacro-prefix-map=${PROJECT_SOURCE_DIR}/=)  # or ccache could share no batch between checkouts
endif()
macro(batch_from_here)
    set(CMAKE_UNITY_BUILD ${BATCHED})
    add_compile_options(${batch_options})
endmacro()

# For the floors that wait for a finger or a reply and have no hot loop. With -O2 they take the compiler a third longer,
# and game_bench shows no gain.
macro(optimise_lightly)
    add_compile_options($<$<CONFIG:Release>:-O1>)
    set(precompiled light_headers)
endmacro()

function(room folder)
    cmake_parse_arguments(PARSE_ARGV 1 ROOM "" "" "USES;PRIVATE_USES;LIBRARIES;PRIVATE_LIBRARIES")
    string(REPLACE "/" "_" name ${folder})
    set(view ${PROJECT_BINARY_DIR}/rooms/${name})
    cmake_path(GET folder PARENT_PATH parent)
    file(MAKE_DIRECTORY ${view}/${parent})
    file(CREATE_LINK ${PROJECT_SOURCE_DIR}/${folder} ${view}/${folder} SYMBOLIC)

    file(GLOB sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/[A-Z]*.cpp)
    string(REPLACE "/" "_" uses "${ROOM_USES}")
    string(REPLACE "/" "_" private_uses "${ROOM_PRIVATE_USES}")
    if(sources)
        add_library(${name} STATIC ${only_if_needed} ${sources})
        target_precompile_headers(${name} REUSE_FROM ${precompiled})
        target_include_directories(${name} PUBLIC ${view})
        target_link_libraries(${name} PUBLIC ${uses} ${ROOM_LIBRARIES} PRIVATE ${private_uses} ${ROOM_PRIVATE_LIBRARIES})
        if(NOT folder MATCHES "^(tools|tests)")
            add_dependencies(game_libraries ${name})
        endif()
    else()
        add_library(${name} INTERFACE)
        target_include_directories(${name} INTERFACE ${view})
        target_link_libraries(${name} INTERFACE ${uses} ${ROOM_LIBRARIES})
    endif()
endfunction()

# A program made of one source file, which lands in bin/.
function(program name source)
    cmake_parse_arguments(PARSE_ARGV 2 PROGRAM "" "" "USES;LIBRARIES")
    string(REPLACE "/" "_" uses "${PROGRAM_USES}")
    add_executable(${name} ${only_if_needed} ${PROJECT_SOURCE_DIR}/${source})
    set_target_properties(${name} PROPERTIES UNITY_BUILD OFF)
    target_precompile_headers(${name} REUSE_FROM headers)
    target_link_libraries(${name} PRIVATE ${uses} ${PROGRAM_LIBRARIES})
endfunction()

# The tests of a folder, which lie at the same place below tests/.
function(room_tests folder)
    cmake_parse_arguments(PARSE_ARGV 1 TESTS "" "" "USES;LIBRARIES")
    string(REPLACE "/" "_" name ${folder})
    string(REPLACE "/" "_" uses "${TESTS_USES}")
    file(GLOB sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tests/${folder}/*.cpp)
    add_executable(test_${name} ${sources})
    set_target_properties(test_${name} PROPERTIES UNITY_BUILD ${BATCHED})
    target_compile_options(test_${name} PRIVATE ${batch_options})
    target_precompile_headers(test_${name} REUSE_FROM ${precompiled_for_tests})
    target_link_libraries(test_${name} PRIVATE $<TARGET_NAME_IF_EXISTS:${name}> ${uses} ${TESTS_LIBRARIES}
        tests_support test_headers)
    if(NOT folder MATCHES "${TESTED_FOLDERS}")
        set_target_properties(test_${name} PROPERTIES EXCLUDE_FROM_ALL ON)
        return()
    endif()
    # One process for a folder's tests: starting one for each of them took three times as long as the tests themselves.
    # Only the folders that play the whole game are dealt out among four, or all would wait for the longest of them.
    set(timeout 300)
    if(TESTS_ONLY)  # the sanitizers, and perhaps on a busy machine
        set(timeout 1200)
    endif()
    if(NOT folder MATCHES "(^|/)game(/|$)")
        add_test(NAME ${folder} COMMAND test_${name} --gtest_brief=1)
        set_tests_properties(${folder} PROPERTIES TIMEOUT ${timeout})
        return()
    endif()
    foreach(shard RANGE 3)
        add_test(NAME ${folder}.${shard} COMMAND test_${name} --gtest_brief=1)
        set_tests_properties(${folder}.${shard} PROPERTIES TIMEOUT ${timeout}
            ENVIRONMENT "GTEST_TOTAL_SHARDS=4;GTEST_SHARD_INDEX=${shard}")
    endforeach()
endfunction()

# The standard library's headers, and GoogleTest's, are most of what a source reads. They are read once and kept for all.
# Sources include what they use all the same: the clang preset does without this and finds what is missing.
function(precompiled_headers name)
    file(GENERATE OUTPUT ${name}.cpp CONTENT "")
    add_library(${name} OBJECT ${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp)
    target_precompile_headers(${name} PRIVATE ${ARGN})
endfunction()

set(standard_headers algorithm array atomic charconv chrono cmath cstdint cstdio cstdlib cstring deque filesystem fstream
    functional map memory mutex optional span sstream stdexcept string string_view thread unordered_map variant vector)
list(TRANSFORM standard_headers REPLACE "(.+)" "<\\1>")
precompiled_headers(headers ${standard_headers})
precompiled_headers(test_headers ${standard_headers} <gmock/gmock.h> <gtest/gtest.h>)
target_compile_options(test_headers PUBLIC $<$<CONFIG:Release>:-O1> $<$<CONFIG:None>:-Og>)  # a test is compiled more often than it runs
target_link_libraries(test_headers PUBLIC GTest::gmock GTest::gtest)
precompiled_headers(light_headers ${standard_headers})
target_compile_options(light_headers PRIVATE $<$<CONFIG:Release>:-O1>)  # g++ 14 takes none that was optimised otherwise
set(precompiled headers)
set(precompiled_for_tests test_headers)

# The rooms that follow in this CMakeLists.txt also get these headers of the game precompiled. The application's models
# take a compiler seconds to read, and nearly every screen and every script sees them.
macro(precompile_from_here name)
    cmake_parse_arguments(AHEAD "FOR_TESTS" "" "HEADERS;USES" ${ARGN})
    list(TRANSFORM AHEAD_HEADERS REPLACE "(.+)" "<\\1>")
    string(REPLACE "/" "_" AHEAD_USES "${AHEAD_USES}")
    precompiled_headers(${name} ${standard_headers} ${AHEAD_HEADERS})
    target_link_libraries(${name} PRIVATE ${AHEAD_USES})
    if(AHEAD_FOR_TESTS)
        target_link_libraries(${name} PRIVATE test_headers)
        set(precompiled_for_tests ${name})
    else()
        set(precompiled ${name})
    endif()
endmacro()
