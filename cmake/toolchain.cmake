# Compiler, linker and cache, the same for every part.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

set(CMAKE_EXPORT_COMPILE_COMMANDS ON)  # for clang-tidy
# They end the build only where ./check says so: another compiler finds other ones.
add_compile_options(-Wall -Wextra -Wno-missing-field-initializers)
add_compile_options(-Wno-restrict)  # GCC 12 raises false alarms about joined strings in optimised code
add_compile_options(-Wno-overloaded-virtual)  # GCC 13 and later: about records that are sent by a call of the same name
if(SANITIZE)
  add_compile_options(-Wno-maybe-uninitialized)  # false alarms with the checkers on
endif()
if(SANITIZE STREQUAL "address")
  add_compile_options(-O1 -g1 -fno-omit-frame-pointer -fsanitize=address,undefined -fno-sanitize-recover=undefined)
  add_compile_definitions(_GLIBCXX_ASSERTIONS)  # an index past a vector's last element, which the checkers let pass
  add_link_options(-fsanitize=address,undefined)
  # Where the system scatters addresses widely the checker starts only in programs that lie at a fixed one.
  string(APPEND CMAKE_EXE_LINKER_FLAGS " -no-pie")
elseif(SANITIZE STREQUAL "thread")
  add_compile_options(-O1 -g1 -fno-omit-frame-pointer -fsanitize=thread)
  add_link_options(-fsanitize=thread)
endif()
