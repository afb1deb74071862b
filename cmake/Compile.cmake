# How everything is compiled: warnings, sanitizers, ccache and the precompiled preludes.

# Debian's standard library uses functions of its own that are marked as deprecated. Functions in the preludes
# have no debug information; the last flag keeps that of their types.
set(FLAGS -fPIC -Wall -Wextra -Werror -Wno-unused-parameter -Wno-missing-field-initializers -Wno-deprecated-declarations
    -Xclang -fno-use-ctor-homing)
if(SANITIZE)
    list(APPEND FLAGS -fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()
add_compile_options(${FLAGS})
# Libraries register scenes and templates when they are loaded. So they are linked even if nothing calls them.
add_link_options(-fuse-ld=lld -Wl,--no-as-needed)

# The compiler takes memory in huge pages and returns none, which saves a quarter of its time.
set(MEMORY GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=67108864:glibc.malloc.mmap_threshold=1000000000)
set(CMAKE_CXX_COMPILER_LAUNCHER env ${MEMORY})
set(CMAKE_CXX_LINKER_LAUNCHER env ${MEMORY})

# With these settings ccache reuses its results in other checkouts below the same folder.
find_program(CCACHE ccache)
if(CCACHE)
    cmake_path(GET CMAKE_SOURCE_DIR PARENT_PATH above)
    list(APPEND CMAKE_CXX_COMPILER_LAUNCHER CCACHE_BASEDIR=${above} CCACHE_NOHASHDIR=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_ctime,include_file_mtime ${CCACHE})
endif()

# Every module has a prelude: the headers that most of its files use, precompiled on top of the prelude below
# it. CMake's own precompiled headers contain the path of the checkout, so other checkouts couldn't reuse them
# from the cache. These find the sources through a link in the build folder, and PWD hides the real path from
# the compiler.
file(CREATE_LINK ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR}/source SYMBOLIC)
add_compile_options(-Isource)
string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
separate_arguments(BUILD_TYPE_FLAGS UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
get_target_property(LIBRARY_FOLDERS PkgConfig::LIBS INTERFACE_INCLUDE_DIRECTORIES)
list(TRANSFORM LIBRARY_FOLDERS PREPEND "-isystem" OUTPUT_VARIABLE LIBRARY_INCLUDES)

# Headers from packages keep their old dates, so ninja wouldn't notice new versions, and the compiler would
# refuse the outdated preludes. Therefore all preludes include this file, which changes whenever such a
# package does.
if(EXISTS /var/lib/dpkg/status)
    set(VERSIONS header-versions.h)
    add_custom_command(OUTPUT ${VERSIONS}
        COMMAND sh -c "dpkg-query --show '*-dev' clang-19 | md5sum | sed 's,^,// ,' >new-versions"
        COMMAND ${CMAKE_COMMAND} -E copy_if_different new-versions ${VERSIONS}
        DEPENDS /var/lib/dpkg/status
        COMMENT "Looking for new system headers" VERBATIM)
endif()

# Precompiles `header` on top of the prelude `below`. Further arguments are compiler flags.
function(add_prelude name header below)
    set(${name}_CHAIN ${name}.pch ${${below}_CHAIN} PARENT_SCOPE)
    if(below)
        set(on_top_of -Xclang -include-pch -Xclang ${below}.pch)
    elseif(VERSIONS)
        set(on_top_of -include ${VERSIONS})
    endif()
    add_custom_command(OUTPUT ${name}.pch
        COMMAND env ${MEMORY} PWD=/proc/self/cwd ${CMAKE_CXX_COMPILER} ${BUILD_TYPE_FLAGS} ${FLAGS} -std=c++20
            ${ARGN} -D_REENTRANT -Isource ${LIBRARY_INCLUDES} ${on_top_of} -x c++-header
            -fpch-instantiate-templates -Xclang -fno-pch-timestamp
            -MD -MT ${name}.pch -MF ${name}.pch.d source/${header} -o ${name}.pch
        DEPENDS ${CMAKE_SOURCE_DIR}/${header} ${${below}_CHAIN} ${VERSIONS}
        DEPFILE ${name}.pch.d
        COMMENT "Precompiling ${header}" VERBATIM)
    add_custom_target(${name}-prelude DEPENDS ${name}.pch)
endfunction()

function(use_prelude target name)
    target_compile_options(${target} PRIVATE "SHELL:-Xclang -include-pch -Xclang ${name}.pch")
    add_dependencies(${target} ${name}-prelude)
    if(CCACHE)
        # ccache checks the prelude itself, but not those below it.
        list(JOIN ${name}_CHAIN ":" chain)
        set_target_properties(${target} PROPERTIES CXX_COMPILER_LAUNCHER
            "env;CCACHE_EXTRAFILES=${chain};${CMAKE_CXX_COMPILER_LAUNCHER}")
    endif()
endfunction()

# Joins the sources of each folder for compiling, so that file-local names must differ only within a folder. A
# large folder is split into equal groups, and a folder with few files is joined with the one above.
function(join_by_folder target)
    set(few 3)
    set(most 24)
    set_target_properties(${target} PROPERTIES UNITY_BUILD_MODE GROUP)
    get_target_property(sources ${target} SOURCES)
    list(FILTER sources INCLUDE REGEX "\\.cpp$")
    foreach(source ${sources})
        cmake_path(GET source PARENT_PATH folder)
        list(APPEND folders ${folder})
        list(APPEND files_${folder} ${source})
    endforeach()
    list(REMOVE_DUPLICATES folders)
    foreach(folder ${folders})
        cmake_path(GET folder PARENT_PATH place)
        list(LENGTH files_${folder} count)
        if(count GREATER few OR place STREQUAL CMAKE_SOURCE_DIR)
            set(place ${folder})
        endif()
        list(APPEND places ${place})
        list(APPEND joined_${place} ${files_${folder}})
    endforeach()
    list(REMOVE_DUPLICATES places)
    foreach(place ${places})
        cmake_path(RELATIVE_PATH place BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE name)
        string(REPLACE "/" "-" name ${name})
        list(LENGTH joined_${place} count)
        math(EXPR groups "(${count} + ${most} - 1) / ${most}")
        set(index 0)
        foreach(source ${joined_${place}})
            math(EXPR group "${index} * ${groups} / ${count}")
            set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${name}-${group})
            math(EXPR index "${index} + 1")
        endforeach()
    endforeach()
endfunction()
