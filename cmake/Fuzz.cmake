option(GOLF_FUZZ "Build the fuzz targets for the fuzzer of clang" OFF)
if(GOLF_FUZZ)
  add_compile_options(-fsanitize=fuzzer-no-link -fno-sanitize=function)  # clang 14 fails on it in routines
endif()

# fuzz/NAME.cpp feeds bytes to readers of the client. The checks run it on the stored inputs and on damaged ones.
# With clang and GOLF_FUZZ it looks for inputs that reach new code: fuzz_NAME fuzz/corpus/NAME.
function(client_fuzz)
  sources_of(sources fuzz)
  list(REMOVE_ITEM sources fuzz/Main.cpp)
  foreach(source ${sources})
    get_filename_component(name ${source} NAME_WE)
    add_executable(fuzz_${name} ${source})
    folders_used_by(uses fuzz/${name}.cpp)
    client_link(fuzz_${name} ${uses})
    if(GOLF_FUZZ)
      target_link_options(fuzz_${name} PRIVATE -fsanitize=fuzzer)
    else()
      target_sources(fuzz_${name} PRIVATE fuzz/Main.cpp)
      add_test(NAME fuzz_${name} COMMAND fuzz_${name} ${CMAKE_SOURCE_DIR}/fuzz/corpus/${name} 3)
      set_tests_properties(fuzz_${name} PROPERTIES TIMEOUT 60 ENVIRONMENT
                           "ASAN_OPTIONS=hard_rss_limit_mb=1024:max_allocation_size_mb=64")
    endif()
  endforeach()
endfunction()
