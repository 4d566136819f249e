# `cmake --install build/release [--prefix FOLDER]`: a game that starts from anywhere, and from the desktop's menu.
install(TARGETS cats DESTINATION bin)
install(DIRECTORY assets DESTINATION share/bed-full-of-cats PATTERN README.md EXCLUDE)
install(FILES assets/MessageBox_Images/img_cats_app_icon.svg
    DESTINATION share/icons/hicolor/scalable/apps RENAME bed-full-of-cats.svg)

# The entry holds the prefix, which is known only while installing.
set(entry ${CMAKE_BINARY_DIR}/generated/bed-full-of-cats.desktop)
install(CODE "get_filename_component(CMAKE_INSTALL_PREFIX \"\${CMAKE_INSTALL_PREFIX}\" ABSOLUTE)
    configure_file(\"${CMAKE_CURRENT_LIST_DIR}/bed-full-of-cats.desktop.in\" \"${entry}\" @ONLY)")
install(FILES ${entry} DESTINATION share/applications)
