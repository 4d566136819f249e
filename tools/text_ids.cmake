# Writes content/LocKey.h, which names every text of the game, from the keys of the English texts.
set(texts ${CMAKE_SOURCE_DIR}/assets/texts/EN.json)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${texts})

file(STRINGS ${texts} lines REGEX "^ *\"[A-Z0-9_]+\":" ENCODING UTF-8)
foreach(line IN LISTS lines)
    string(REGEX REPLACE "^ *\"([A-Z0-9_]+)\":.*" "\\1" key "${line}")
    string(MD5 hash ${key})
    string(REGEX REPLACE "^(..)(..)(..)(..).*" "0x\\4\\3\\2\\1" id ${hash})
    string(APPEND LOC_KEY_VALUES "    ${key} = static_cast<std::int32_t>(${id}),\n")
    string(APPEND LOC_KEY_NAMES "    {LocKey::${key}, \"${key}\"},\n")
endforeach()
configure_file(${CMAKE_SOURCE_DIR}/src/content/LocKey.h.in ${CMAKE_BINARY_DIR}/generated/content/LocKey.h @ONLY)
