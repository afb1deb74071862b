# How everything is compiled: warnings, sanitizers, ccache and the precompiled preludes.

# Debian's standard library uses something of its own that it calls deprecated.
set(FLAGS -fPIC -Wall -Wextra -Werror -Wno-unused-parameter -Wno-missing-field-initializers -Wno-deprecated-declarations)
if(SANITIZE)
    list(APPEND FLAGS -fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()
add_compile_options(${FLAGS})
# Registrations stand beside what they register, so a library counts even if nobody calls it.
add_link_options(-fuse-ld=lld -Wl,--no-as-needed)

# The compiler takes memory in huge pages and gives none back: that saves a quarter of its time.
set(MEMORY GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=67108864:glibc.malloc.mmap_threshold=1000000000)
set(CMAKE_CXX_COMPILER_LAUNCHER env ${MEMORY})
set(CMAKE_CXX_LINKER_LAUNCHER env ${MEMORY})

# With these settings a second checkout below the same folder compiles nothing again.
find_program(CCACHE ccache)
if(CCACHE)
    cmake_path(GET CMAKE_SOURCE_DIR PARENT_PATH above)
    list(APPEND CMAKE_CXX_COMPILER_LAUNCHER CCACHE_BASEDIR=${above} CCACHE_NOHASHDIR=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_ctime,include_file_mtime ${CCACHE})
endif()

# CMake's own precompiled headers hold the checkout's path, which would spoil the cache. These are compiled from the
# build folder by a relative path instead, and the compiler is kept from finding out where that is.
file(RELATIVE_PATH UP ${CMAKE_BINARY_DIR} ${CMAKE_SOURCE_DIR})
string(REGEX REPLACE "/$" "" UP "${UP}")
add_compile_options(-I${UP})
separate_arguments(BUILD_TYPE_FLAGS UNIX_COMMAND "${CMAKE_CXX_FLAGS_${CMAKE_BUILD_TYPE}}")
string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
separate_arguments(BUILD_TYPE_FLAGS UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
get_target_property(LIBRARY_FOLDERS PkgConfig::LIBS INTERFACE_INCLUDE_DIRECTORIES)
list(TRANSFORM LIBRARY_FOLDERS PREPEND "-isystem" OUTPUT_VARIABLE LIBRARY_INCLUDES)

function(add_prelude name)
    add_custom_command(OUTPUT ${name}.pch
        COMMAND env ${MEMORY} PWD=/proc/self/cwd ${CMAKE_CXX_COMPILER} ${BUILD_TYPE_FLAGS} ${FLAGS} -std=c++20 -D_REENTRANT -I${UP} ${LIBRARY_INCLUDES}
            -x c++-header -Xclang -fno-pch-timestamp -MD -MT ${name}.pch -MF ${name}.pch.d
            ${UP}/${name}/Prelude.h -o ${name}.pch
        DEPENDS ${CMAKE_SOURCE_DIR}/${name}/Prelude.h
        DEPFILE ${name}.pch.d
        COMMENT "Precompiling ${name}/Prelude.h" VERBATIM)
    add_custom_target(${name}-prelude DEPENDS ${name}.pch)
endfunction()

foreach(name engine game tests)
    if(EXISTS ${CMAKE_SOURCE_DIR}/${name}/Prelude.h)
        add_prelude(${name})
    endif()
endforeach()

# A room has its own prelude, or else that of the nearest room below.
function(use_prelude target room)
    if(room MATCHES "^test-" AND TARGET tests-prelude)
        set(prelude tests)
    elseif(NOT room STREQUAL "engine" AND TARGET game-prelude)
        set(prelude game)
    else()
        set(prelude engine)
    endif()
    target_compile_options(${target} PRIVATE "SHELL:-Xclang -include-pch -Xclang ${prelude}.pch")
    add_dependencies(${target} ${prelude}-prelude)
endfunction()
