# The floors of the house, from the ground up. A folder includes what is below it and its neighbours on the same floor.
# `cmake -P` with this file checks that, which every build does after a change.
set(GOLF_FLOORS
    "engine"
    "window"        # pictures, touch and sound of a real device
    "serialization"
    "protocol"
    "foundation"
    "tables"
    "web"
    "battle"
    "sim"
    "pictures"
    "sdk"
    "peers"         # the servers' side, for the tests and for a game without servers
    "gameclient"
    "ui"
    "downloads"
    "match"         # who plays and whose turn it is, with every packet
    "shot swing view3d"
    "hud"           # what stands over the course
    "round"         # the scenes that conduct all that
    "bag competition home matching progress results rewards shop social"
    "startup"
    "golfer"
    "app"
    "devtools"      # only in golf_tools
    "toolbox")      # in no game: only for tests and tools

# The folder that a file of this project belongs to: src/sim/Terrain.hpp to sim, src/screens/shop/… to shop.
function(folder_of result path)
  string(REGEX REPLACE "^(src/screens/|src/|tools/)" "" path ${path})
  string(REGEX MATCH "^[^/]+/" folder ${path})
  string(REPLACE "/" "" folder "${folder}")
  set(${result} "${folder}" PARENT_SCOPE)
endfunction()

# How high a folder stands; empty for one that is on no floor.
function(floor_of result folder)
  set(height 0)
  set(found)
  foreach(floor ${GOLF_FLOORS})
    math(EXPR height "${height} + 1")
    if(" ${floor} " MATCHES " ${folder} ")
      set(found ${height})
    endif()
  endforeach()
  set(${result} ${found} PARENT_SCOPE)
endfunction()

function(check_floors)
  file(GLOB_RECURSE files RELATIVE ${CMAKE_SOURCE_DIR} src/*.cpp src/*.hpp peers/*.cpp peers/*.hpp)
  set(wrong 0)
  foreach(file ${files})
    folder_of(folder ${file})
    if(NOT DEFINED floor_${folder})
      floor_of(floor_${folder} ${folder})
      if(NOT floor_${folder})
        message(FATAL_ERROR "error: src/${folder} stands on no floor. Give it one in cmake/Floors.cmake: above all that it "
                            "includes, below all that include it.")
      endif()
    endif()
    file(STRINGS ${CMAKE_SOURCE_DIR}/${file} lines REGEX "^#include \"[a-z0-9]+/")
    foreach(line ${lines})
      string(REGEX REPLACE "^#include \"(screens/)?([^\"/]+)/.*" "\\2" used "${line}")
      if(NOT used STREQUAL folder)
        if(NOT DEFINED floor_${used})
          floor_of(floor_${used} ${used})
        endif()
        if("${floor_${used}}" GREATER "${floor_${folder}}")
          message("${file}: error: ${folder} stands below ${used} and can't know it: ${line}")
          math(EXPR wrong "${wrong} + 1")
        endif()
      endif()
    endforeach()
  endforeach()
  if(wrong)
    message(FATAL_ERROR
            "An include looks up. Let the higher floor come down instead:\n"
            "- it listens to a signal that the lower one raises, or\n"
            "- it answers a question that the lower one asks through an interface, as src/round/MatchManagerHost.cpp does "
            "with MatchHost, or\n"
            "- the file moves to the floor that it belongs to.\n"
            "docs/architecture.md shows the floors, cmake/Floors.cmake lists them.")
  endif()
endfunction()

# The linker silently takes two classes of one name for the same, and then one of them runs the functions of the other.
function(check_class_names)
  file(GLOB_RECURSE files RELATIVE ${CMAKE_SOURCE_DIR} src/*.?pp peers/*.?pp tests/*.?pp)
  foreach(file ${files})
    file(READ ${CMAKE_SOURCE_DIR}/${file} text)
    # A namespace with a single line, such as a declaration, has no comment at its end.
    string(REGEX REPLACE "namespace [^\n]*{\n[^\n]*\n}\n" "" text "${text}")
    string(REGEX MATCHALL "\n(namespace [^\n]*{|}  // namespace|(class|struct) [A-Za-z0-9_]+( final)?( [:{]|\n))" lines
           "${text}")
    set(spaces)
    foreach(line ${lines})
      string(REGEX REPLACE "\n[^ ]+ +([^ \n]+).*" "\\1" name "${line}")
      set(whole ${spaces} ${name})
      if(line MATCHES "}")
        list(POP_BACK spaces)
      elseif(line MATCHES "namespace")
        set(spaces ${whole})
      elseif(DEFINED "file_${whole}" AND NOT spaces MATCHES "{")  # a namespace without a name belongs to its source
        message(FATAL_ERROR "${file}: error: ${file_${whole}} has a class ${name}, too. Rename one of them, or put it into "
                            "a namespace without a name if only its own source uses it.")
      else()
        set("file_${whole}" ${file})
      endif()
    endforeach()
  endforeach()
endfunction()

if(CMAKE_SCRIPT_MODE_FILE)
  check_floors()
  check_class_names()
endif()
