# Where the game finds what isn't part of it. Without an update server nothing is ever newer.
set(UPDATE_SERVER "" CACHE STRING "Address of the server of newer resources, with a slash at its end")
set(PRIVACY_PAGE "" CACHE STRING "Address of the page with the privacy policy")

# What game and servers must agree on. Both are settings of a build folder; unless a key is given, each folder
# gets one of its own, shared by the game and the local server built in it. A wrong one is refused, and the
# folder keeps the key that it had.
set(LOBBY_HOST "127.0.0.1" CACHE STRING "Server to connect to when the server list names none")
set(CIPHER_KEY "" CACHE STRING "Key of the servers' answers: 16 capital letters")
mark_as_advanced(CIPHER_KEY)
if(CIPHER_KEY STREQUAL "")
    string(RANDOM LENGTH 16 ALPHABET ABCDEFGHIJKLMNOPQRSTUVWXYZ key)
    set_property(CACHE CIPHER_KEY PROPERTY VALUE ${key})
endif()
string(LENGTH "${CIPHER_KEY}" length)
if(NOT length EQUAL 16 OR CIPHER_KEY MATCHES "[^A-Z]")
    set_property(CACHE CIPHER_KEY PROPERTY VALUE "${KEPT_KEY}")
    message(FATAL_ERROR "The key must be 16 capital letters")
endif()
set(KEPT_KEY ${CIPHER_KEY} CACHE INTERNAL "")

# The program holds the key only in two halves.
string(HEX "${CIPHER_KEY}" key)
string(MD5 mask "${CIPHER_KEY}")
foreach(at RANGE 0 30 2)
    string(SUBSTRING ${key} ${at} 2 byte)
    string(SUBSTRING ${mask} ${at} 2 maskByte)
    math(EXPR byte "0x${byte} ^ 0x${maskByte}")
    list(APPEND CIPHER_KEY_MASKED ${byte})
    list(APPEND CIPHER_KEY_MASK 0x${maskByte})
endforeach()
list(JOIN CIPHER_KEY_MASKED ", " CIPHER_KEY_MASKED)
list(JOIN CIPHER_KEY_MASK ", " CIPHER_KEY_MASK)
configure_file(${CMAKE_CURRENT_LIST_DIR}/NetSettings.h.in ${CMAKE_BINARY_DIR}/settings/NetSettings.h @ONLY)
include_directories(${CMAKE_BINARY_DIR}/settings)
