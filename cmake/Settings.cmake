# Language level, warnings and sanitizers for all of our code.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/lib)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
# Programs find their libraries wherever they lie, built or installed. A path of its own for built ones would end with an
# empty entry, which is the current folder.
set(CMAKE_BUILD_WITH_INSTALL_RPATH ON)
set(CMAKE_INSTALL_RPATH $ORIGIN $ORIGIN/../lib/veltra $ORIGIN/../lib)
set(CMAKE_LINK_DEPENDS_NO_SHARED ON) # a change inside a library does not link its users again

option(VELTRA_SANITIZE "Watch memory and undefined behaviour while running" OFF)
option(VELTRA_FUZZ "Build for the fuzzers" OFF)
option(VELTRA_TESTS "Build the tests" OFF)
option(VELTRA_BENCH "Build the benchmarks, which need the tests" OFF)

# One kind of code everywhere, so that one precompiled header serves libraries and programs.
add_compile_options(-fPIC -fpch-preprocess)

add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
    add_compile_options(-fno-semantic-interposition)
endif()

if(VELTRA_SANITIZE)
    # Without the checks that double the time of a build: the address sanitizer stops at a null pointer too.
    add_compile_options(-fsanitize=address,undefined -fno-sanitize=null,vptr,alignment,object-size
                        -fno-sanitize-recover=all -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()
if(VELTRA_FUZZ)
    add_compile_options(-fsanitize=fuzzer-no-link -Werror=string-conversion -Wno-unused-command-line-argument)
    # Else clang refuses a precompiled header from the cache, whose sources were checked out at another time.
    add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
    # CMake's own words for clang hide the header's path from the cache, which then finds nothing of another work tree.
    set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include <PCH_HEADER>)
endif()

# A change in a low header links every test program again, which the usual linker takes minutes for.
find_program(MOLD mold)
if(MOLD AND NOT VELTRA_FUZZ)
    add_link_options(-fuse-ld=mold)
endif()

# The compiler cache finds a file again in every work tree.
find_program(CCACHE ccache)
if(CCACHE AND NOT CMAKE_CXX_COMPILER_LAUNCHER)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        ${CMAKE_COMMAND} -E env
        CCACHE_BASEDIR=${CMAKE_SOURCE_DIR}
        CCACHE_NOHASHDIR=1
        CCACHE_PCH_EXTSUM=1
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
        ${CCACHE})
endif()
