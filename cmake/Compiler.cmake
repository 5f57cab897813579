# One set of flags for every target: two devices that fly the same shot must get the same bits.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Release)
endif()

option(GOLF_SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

add_compile_options(-ffp-contract=off -fno-fast-math -fno-math-errno -Wall -Wextra -Wno-missing-field-initializers)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
  add_compile_options(-Wno-restrict)  # GCC 12 sees overlaps in std::string that can't happen
  if(NOT GOLF_SANITIZE)
    # In headers that are precompiled it sees more of the like, once it optimises.
    add_compile_options(-Wno-array-bounds -Wno-stringop-overflow -Wno-stringop-overread
                        -Wno-subobject-linkage)  # the last one takes a source in a batch for a header
  endif()
endif()
if(GOLF_SANITIZE)
  # Only here: a newer compiler with a new warning must not keep a player from the game.
  add_compile_options(-Werror)
  # The checks left out find what the address sanitizer finds too, and cost half of the compile time.
  add_compile_options(-O1 -g1 -fno-omit-frame-pointer -fsanitize=address,undefined -fno-sanitize-recover=all
                      -fno-sanitize=null,alignment,object-size,vptr)
  add_link_options(-fsanitize=address,undefined)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  # Two work trees of one machine share what they compile.
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
  add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}=. -fpch-preprocess)
endif()
find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

find_package(CURL REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(Threads REQUIRED)
find_package(ZLIB REQUIRED)
find_package(ICU REQUIRED COMPONENTS uc i18n)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
link_libraries(CURL::libcurl OpenSSL::Crypto ZLIB::ZLIB ICU::uc ICU::i18n Threads::Threads)
find_package(Freetype REQUIRED)
include_directories(SYSTEM ${FREETYPE_INCLUDE_DIRS})
include_directories(${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})  # the second one for peers/
enable_testing()
