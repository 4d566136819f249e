# Writes the entry and the icon for the desktop's menu into GENERATED, while the game is being installed.
set(ASSETS ${CMAKE_CURRENT_LIST_DIR}/../assets)
get_filename_component(PREFIX "${CMAKE_INSTALL_PREFIX}" ABSOLUTE)
get_filename_component(PROGRAM "${BINDIR}/cats" ABSOLUTE BASE_DIR "${PREFIX}")

# Name and purpose in all languages, for the same countries as in the game
file(GLOB FILES ${ASSETS}/texts/[A-Z]*.json)
foreach(FILE IN LISTS FILES)
    file(READ ${FILE} TEXTS)
    string(JSON NAME GET "${TEXTS}" CAT_APP_NAME)
    string(JSON PURPOSE GET "${TEXTS}" CAT_HOW_TO_PLAY_FILL)
    get_filename_component(LANGUAGE ${FILE} NAME_WE)
    string(SUBSTRING ${LANGUAGE} 0 2 LOCALE)
    string(TOLOWER "[${LOCALE}]=" MARKS)
    if(LANGUAGE STREQUAL "EN")
        set(MARKS "=")
    elseif(LANGUAGE STREQUAL "ZH-HANT")
        set(MARKS "[zh_TW]=" "[zh_HK]=" "[zh_MO]=")
    endif()
    foreach(MARK IN LISTS MARKS)
        string(APPEND TRANSLATIONS "Name${MARK}${NAME}\nComment${MARK}${PURPOSE}\n")
    endforeach()
endforeach()
configure_file(${CMAKE_CURRENT_LIST_DIR}/bed-full-of-cats.desktop.in ${GENERATED}/bed-full-of-cats.desktop @ONLY)

# The game's picture of it is wider than high, which would make it smaller than its neighbours in the menu.
file(READ ${ASSETS}/MessageBox_Images/img_cats_app_icon.svg ICON)
string(REGEX REPLACE "width=\"[0-9]+\" height=\"([0-9]+)\" viewBox=\"[-0-9]+ ([-0-9]+) [^\"]*\""
    "width=\"\\1\" height=\"\\1\" viewBox=\"\\2 \\2 \\1 \\1\"" ICON "${ICON}")
file(CONFIGURE OUTPUT ${GENERATED}/bed-full-of-cats.svg CONTENT "${ICON}" @ONLY)
