# How this project is compiled, and the two kinds of folder it consists of: modules and programs.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_AUTOMOC OFF)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
add_compile_definitions(QT_NO_KEYWORDS QT_NO_CAST_FROM_BYTEARRAY QT_NO_FOREACH)

if(PROJECT_IS_TOP_LEVEL)
    set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
    set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR}/bin)
    set(CMAKE_CXX_COMPILE_OPTIONS_PIE -fPIC) # one precompiled header then serves libraries and programs

    set(CMAKE_CXX_FLAGS "-Wall -Wextra -Wno-maybe-uninitialized -Wno-missing-field-initializers -fdiagnostics-color")
    set(CMAKE_CXX_FLAGS_RELEASE "-O2")
    set(CMAKE_CXX_FLAGS_SANITIZE
        "-O1 -g1 -fsanitize=address,undefined -fno-sanitize=vptr -fno-sanitize-recover=all -fno-omit-frame-pointer")
    add_link_options(-fuse-ld=mold)

    find_program(ccache ccache)
    if(ccache)
        # With these settings one cache serves every work tree.
        set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
            CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1
            CCACHE_DEPEND=1 ${ccache})
    endif()

    add_custom_target(orvane-headers) # compiles each header alone, so that none leans on what was included before it
else()
    add_compile_options(-w) # a host's flags hold here too, but its warnings are meant for its own code
    add_compile_definitions(forever=forever) # as PlatformLayers passes on, or the precompiled header would not fit
endif()

# What is compiled once for all: the common headers, and for the tests also their framework and their `main`.
function(compile_common_parts)
    set(common <QHash> <QImage> <QString> <QStringList> <algorithm> <array> <cmath> <coroutine> <functional> <map> <memory>
        <numbers> <optional> <ranges> <set> <span> <variant> <vector>)
    file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/Common.cpp CONTENT "")
    add_library(OrvaneCommon OBJECT ${PROJECT_BINARY_DIR}/Common.cpp)
    target_link_libraries(OrvaneCommon PRIVATE Qt6::Core Qt6::Gui)
    target_precompile_headers(OrvaneCommon PRIVATE ${common})
    if(PROJECT_IS_TOP_LEVEL)
        add_library(TestMain OBJECT ${PROJECT_SOURCE_DIR}/Tests/Main.cpp)
        target_link_libraries(TestMain PUBLIC Qt6::Widgets GTest::gmock)
        target_include_directories(TestMain PUBLIC ${PROJECT_SOURCE_DIR}/Tests)
        target_compile_options(TestMain PUBLIC -O0) # optimising a test takes longer than running it
        target_precompile_headers(TestMain PRIVATE ${common} <QApplication> <QWidget> <gmock/gmock.h>)
    endif()
endfunction()

# Adds to the list `result` a source that holds the files of the current folder's Resources/.
function(compile_resources name result)
    set(folder ${CMAKE_CURRENT_SOURCE_DIR}/Resources)
    file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${folder} ${folder}/*)
    list(TRANSFORM files PREPEND ${folder}/ OUTPUT_VARIABLE paths)
    list(TRANSFORM files REPLACE ".+" "<file alias=\"\\0\"><![CDATA[${folder}/\\0]]></file>")
    list(JOIN files "\n" entries)
    set(base ${CMAKE_CURRENT_BINARY_DIR}/Resources)
    file(CONFIGURE OUTPUT ${base}.qrc CONTENT "<RCC><qresource prefix=\"orvane/@name@\">\n@entries@\n</qresource></RCC>\n")
    add_custom_command(OUTPUT ${base}.cpp
        COMMAND Qt6::rcc --name ${name} --format-version 1 --output ${base}.cpp ${base}.qrc # that version has no dates
        DEPENDS ${base}.qrc ${paths} VERBATIM)
    set(${result} ${${result}} ${base}.cpp PARENT_SCOPE)
endfunction()

# add_isolated_test(NAME COMMAND …)
# A test that sees neither the fonts nor the look of the desktop. With code 77 it says that it could not run.
function(add_isolated_test name)
    add_test(NAME ${name} COMMAND ${ARGN})
    set(environment QT_QPA_PLATFORM QT_QPA_PLATFORMTHEME QT_STYLE_OVERRIDE QT_FONT_DPI QT_SCALE_FACTOR
        QT_SCREEN_SCALE_FACTORS QT_IM_MODULE XDG_CURRENT_DESKTOP ORVANE_ASSETS)
    list(TRANSFORM environment APPEND =unset:)
    list(APPEND environment FONTCONFIG_FILE=set:${PROJECT_SOURCE_DIR}/Tests/fonts.conf)
    # The leak checker of g++ 12 guesses where a loaded library keeps its threads' variables, and crashes when it is wrong.
    list(APPEND environment ASAN_OPTIONS=string_append::intercept_tls_get_addr=0)
    set_tests_properties(${name} PROPERTIES SKIP_RETURN_CODE 77 ENVIRONMENT_MODIFICATION "${environment}")
endfunction()

# module(NAME [LINKS …] [PRIVATE_LINKS …] [TEST_LINKS …])
# The current folder is library NAME: all its sources, and those of its subfolders. Others include its headers as
# "NAME/Header.h", and only when they link it. Sources below Tests/, at the same path, are its tests; those named
# *Benchmark.cpp are its benchmark. What lies in its folder Resources/ is compiled in; after Q_INIT_RESOURCE(NAME),
# findResource("NAME/…") finds it.
# The targets of Platform/ are called PlatformNAME, since a host may well have a Core of its own.
function(module name)
    cmake_path(RELATIVE_PATH CMAKE_CURRENT_SOURCE_DIR BASE_DIRECTORY ${PROJECT_SOURCE_DIR} OUTPUT_VARIABLE path)
    set(target ${name})
    if(path MATCHES "^Platform/")
        set(target Platform${name})
    endif()
    cmake_parse_arguments(arg "" "" "LINKS;PRIVATE_LINKS;TEST_LINKS" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
    file(GLOB_RECURSE headers CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_SOURCE_DIR} *.h)

    set(include ${PROJECT_BINARY_DIR}/include/${name})
    file(MAKE_DIRECTORY ${include})
    file(CREATE_LINK ${CMAKE_CURRENT_SOURCE_DIR} ${include}/${name} SYMBOLIC)
    if(IS_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR}/Resources)
        compile_resources(${name} sources)
    endif()

    if(sources)
        set(scope PUBLIC)
        add_library(${target} STATIC ${sources})
        target_precompile_headers(${target} REUSE_FROM OrvaneCommon)
        target_link_libraries(${target} PUBLIC Qt6::Core Qt6::Gui ${arg_LINKS} PRIVATE ${arg_PRIVATE_LINKS})
    else()
        set(scope INTERFACE)
        add_library(${target} INTERFACE)
        target_link_libraries(${target} INTERFACE Qt6::Core Qt6::Gui ${arg_LINKS})
    endif()
    target_include_directories(${target} ${scope} ${include})
    target_compile_features(${target} ${scope} cxx_std_20)
    if(NOT PROJECT_IS_TOP_LEVEL)
        target_include_directories(${target} SYSTEM INTERFACE ${include}) # our headers raise no warnings of a host's
        return()
    endif()

    if(headers)
        set(alone)
        foreach(header IN LISTS headers)
            set(file ${PROJECT_BINARY_DIR}/headers/${name}/${header}.cpp)
            file(CONFIGURE OUTPUT ${file} CONTENT "#include \"${name}/${header}\"\n")
            list(APPEND alone ${file})
        endforeach()
        add_library(${target}Headers OBJECT EXCLUDE_FROM_ALL ${alone})
        target_link_libraries(${target}Headers PRIVATE ${target})
        add_dependencies(orvane-headers ${target}Headers)
    endif()

    file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/Tests/${path}/*.cpp)
    set(benchmarks ${tests})
    list(FILTER benchmarks INCLUDE REGEX "Benchmark\\.cpp$")
    list(FILTER tests EXCLUDE REGEX "Benchmark\\.cpp$")
    if(tests)
        add_executable(${target}Tests ${tests})
        target_precompile_headers(${target}Tests REUSE_FROM TestMain)
        target_link_libraries(${target}Tests PRIVATE ${target} ${arg_TEST_LINKS} TestMain)
        add_isolated_test(${target} ${target}Tests)
    endif()
    if(benchmarks)
        add_executable(${target}Benchmark ${benchmarks})
        target_link_libraries(${target}Benchmark PRIVATE ${target} ${arg_TEST_LINKS} benchmark::benchmark_main)
    endif()
endfunction()

# program(NAME [LINKS …])
# The sources of the current folder make the program build/bin/NAME. A script test.sh at the same path below Tests/ tests
# the program that it is given.
function(program name)
    cmake_parse_arguments(arg "" "" "LINKS" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
    add_executable(${name} ${sources})
    target_precompile_headers(${name} REUSE_FROM OrvaneCommon)
    target_include_directories(${name} PRIVATE ${CMAKE_CURRENT_SOURCE_DIR})
    target_link_libraries(${name} PRIVATE Qt6::Core Qt6::Gui ${arg_LINKS})
    cmake_path(RELATIVE_PATH CMAKE_CURRENT_SOURCE_DIR BASE_DIRECTORY ${PROJECT_SOURCE_DIR} OUTPUT_VARIABLE path)
    set(test ${PROJECT_SOURCE_DIR}/Tests/${path}/test.sh)
    if(EXISTS ${test})
        add_isolated_test(${name} ${test} $<TARGET_FILE:${name}>)
    endif()
endfunction()
