# Read right after the host's `project`: all that a real project may have, or lack, and that must not get in the way.

foreach(package GTest benchmark GIF)
    set(CMAKE_DISABLE_FIND_PACKAGE_${package} ON)
endforeach()
foreach(name Core Views Common Frame Scanner Graphics Layers TestMain)
    add_library(${name} INTERFACE)
endforeach()
find_package(PkgConfig REQUIRED)
pkg_check_modules(HarfBuzz REQUIRED IMPORTED_TARGET harfbuzz)

set(CMAKE_CXX_STANDARD 17)
add_compile_options(-Wall -Wextra -Wpedantic -Wshadow -Wconversion -Werror)

# When the host's own lines have been read.
function(add_the_checks)
    set(here ${CMAKE_CURRENT_FUNCTION_LIST_DIR})
    target_sources(host PRIVATE ${here}/Witness.cpp)

    # All of the framework's headers, between names of the host's own.
    file(GLOB modules RELATIVE ${CMAKE_SOURCE_DIR}/orvane/Brovik ${CMAKE_SOURCE_DIR}/orvane/Brovik/*)
    file(GLOB_RECURSE headers RELATIVE ${CMAKE_SOURCE_DIR}/orvane/Brovik ${CMAKE_SOURCE_DIR}/orvane/Brovik/*.h)
    list(TRANSFORM headers REPLACE ".+" "#include \"\\0\"")
    list(JOIN headers "\n" includes)
    file(CONFIGURE OUTPUT AllHeaders.h CONTENT "@includes@\n")
    add_library(Names OBJECT ${here}/Names.cpp)
    target_include_directories(Names PRIVATE ${CMAKE_BINARY_DIR})
    target_link_libraries(Names PRIVATE ${modules} PlatformLayerKit)
    set_target_properties(Names PROPERTIES OPTIMIZE_DEPENDENCIES ON) # the modules need not be built for it

    get_directory_property(options COMPILE_OPTIONS)
    if("-w" IN_LIST options OR CMAKE_CXX_FLAGS MATCHES "-Wno-" OR CMAKE_CXX_COMPILER_LAUNCHER)
        message(FATAL_ERROR "Settings of Orvane's have reached the host")
    endif()
endfunction()
cmake_language(DEFER CALL add_the_checks)
