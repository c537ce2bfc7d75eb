# How this project is compiled, and the two kinds of folder it consists of: modules and programs.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_AUTOMOC OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
set(CMAKE_CXX_COMPILE_OPTIONS_PIE -fPIC) # one precompiled header then serves libraries and programs

set(CMAKE_CXX_FLAGS "-Wall -Wextra -Wno-maybe-uninitialized -Wno-missing-field-initializers -fdiagnostics-color")
set(CMAKE_CXX_FLAGS_RELEASE "-O2")
set(CMAKE_CXX_FLAGS_SANITIZE
    "-O1 -g1 -fsanitize=address,undefined -fno-sanitize=vptr -fno-sanitize-recover=all -fno-omit-frame-pointer")
add_link_options(-fuse-ld=mold)
add_compile_definitions(QT_NO_KEYWORDS QT_NO_CAST_FROM_BYTEARRAY QT_NO_FOREACH)

find_program(ccache ccache)
if(ccache)
    # With these settings one cache serves every work tree.
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
        CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${ccache})
endif()

add_custom_target(headers) # compiles each header alone, so that none leans on what was included before it

function(precompile_common_headers)
    file(WRITE ${CMAKE_BINARY_DIR}/Common.cpp "")
    add_library(Common OBJECT ${CMAKE_BINARY_DIR}/Common.cpp)
    target_link_libraries(Common PRIVATE Qt6::Core Qt6::Gui)
    target_precompile_headers(Common PRIVATE
        <QImage> <QString> <algorithm> <cmath> <functional> <memory> <optional> <variant> <vector>)
endfunction()

# module(NAME [LINKS …] [PRIVATE_LINKS …] [TEST_LINKS …])
# The current folder is library NAME: all its sources, and those of its subfolders. Others include its headers as
# "NAME/Header.h", and only when they link it. Sources below Tests/, at the same path, are its tests; those named
# *Benchmark.cpp are its benchmark. Programs find what lies in its folder Resources/ with findResource("NAME/…").
function(module name)
    cmake_parse_arguments(arg "" "" "LINKS;PRIVATE_LINKS;TEST_LINKS" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
    file(GLOB_RECURSE headers CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.h)

    set(include ${CMAKE_BINARY_DIR}/include/${name})
    file(MAKE_DIRECTORY ${include})
    file(CREATE_LINK ${CMAKE_CURRENT_SOURCE_DIR} ${include}/${name} SYMBOLIC)
    if(IS_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR}/Resources)
        file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/resources)
        file(CREATE_LINK ${CMAKE_CURRENT_SOURCE_DIR}/Resources ${CMAKE_BINARY_DIR}/resources/${name} SYMBOLIC)
    endif()

    if(sources)
        set(scope PUBLIC)
        add_library(${name} STATIC ${sources})
        target_precompile_headers(${name} REUSE_FROM Common)
        target_link_libraries(${name} PUBLIC Qt6::Core Qt6::Gui ${arg_LINKS} PRIVATE ${arg_PRIVATE_LINKS})
    else()
        set(scope INTERFACE)
        add_library(${name} INTERFACE)
        target_link_libraries(${name} INTERFACE Qt6::Core Qt6::Gui ${arg_LINKS})
    endif()
    target_include_directories(${name} ${scope} ${include})

    if(headers)
        set(alone)
        foreach(header IN LISTS headers)
            set(file ${CMAKE_BINARY_DIR}/headers/${name}/${header}.cpp)
            file(CONFIGURE OUTPUT ${file} CONTENT "#include \"${name}/${header}\"\n")
            list(APPEND alone ${file})
        endforeach()
        add_library(${name}Headers OBJECT EXCLUDE_FROM_ALL ${alone})
        target_link_libraries(${name}Headers PRIVATE ${name})
        add_dependencies(headers ${name}Headers)
    endif()

    cmake_path(RELATIVE_PATH CMAKE_CURRENT_SOURCE_DIR BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE path)
    file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/Tests/${path}/*.cpp)
    set(benchmarks ${tests})
    list(FILTER benchmarks INCLUDE REGEX "Benchmark\\.cpp$")
    list(FILTER tests EXCLUDE REGEX "Benchmark\\.cpp$")
    if(tests)
        add_executable(${name}Tests ${tests} ${CMAKE_SOURCE_DIR}/Tests/Main.cpp)
        target_precompile_headers(${name}Tests REUSE_FROM Common)
        target_include_directories(${name}Tests PRIVATE ${CMAKE_SOURCE_DIR}/Tests)
        target_link_libraries(${name}Tests PRIVATE ${name} ${arg_TEST_LINKS} Qt6::Widgets GTest::gmock)
        add_test(NAME ${name} COMMAND ${name}Tests)
    endif()
    if(benchmarks)
        add_executable(${name}Benchmark ${benchmarks})
        target_link_libraries(${name}Benchmark PRIVATE ${name} ${arg_TEST_LINKS} benchmark::benchmark_main)
    endif()
endfunction()

# program(NAME [LINKS …])
# The sources of the current folder make the program build/bin/NAME. A script test.sh at the same path below Tests/ tests
# the program that it is given. With code 77 it says that it could not run.
function(program name)
    cmake_parse_arguments(arg "" "" "LINKS" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
    add_executable(${name} ${sources})
    target_precompile_headers(${name} REUSE_FROM Common)
    target_include_directories(${name} PRIVATE ${CMAKE_CURRENT_SOURCE_DIR})
    target_link_libraries(${name} PRIVATE Qt6::Core Qt6::Gui ${arg_LINKS})
    cmake_path(RELATIVE_PATH CMAKE_CURRENT_SOURCE_DIR BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE path)
    set(test ${CMAKE_SOURCE_DIR}/Tests/${path}/test.sh)
    if(EXISTS ${test})
        add_test(NAME ${name} COMMAND ${test} $<TARGET_FILE:${name}>)
        set_tests_properties(${name} PROPERTIES SKIP_RETURN_CODE 77)
    endif()
endfunction()
