# `cmake --install build/release [--prefix FOLDER]`: a game that starts from anywhere, and from the desktop's menu.
include(GNUInstallDirs)
install(TARGETS cats DESTINATION ${CMAKE_INSTALL_BINDIR})
install(DIRECTORY assets DESTINATION share/bed-full-of-cats PATTERN README.md EXCLUDE PATTERN notes.json EXCLUDE)
install(FILES NOTICES.txt DESTINATION share/bed-full-of-cats)

# The menu's entry holds the prefix, which is known only while installing.
set(generated ${CMAKE_BINARY_DIR}/generated)
install(CODE "set(GENERATED \"${generated}\")
    set(BINDIR \"${CMAKE_INSTALL_BINDIR}\")")
install(SCRIPT tools/menu_entry.cmake)
install(FILES ${generated}/bed-full-of-cats.desktop DESTINATION share/applications)
install(FILES ${generated}/bed-full-of-cats.svg DESTINATION share/icons/hicolor/scalable/apps)
