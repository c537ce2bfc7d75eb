# Writes the desktop entry to the file `entry`. It runs while installing, for only then is the program's place known.

cmake_path(ABSOLUTE_PATH CMAKE_INSTALL_PREFIX NORMALIZE OUTPUT_VARIABLE program)
cmake_path(APPEND program bin/orvane)
string(REGEX REPLACE "[\"`$]" "\\\\\\\\\\0" program "${program}")
string(REPLACE "%" "%%" program "${program}")

file(REMOVE ${entry}) # it may be root's, from an earlier installation
file(WRITE ${entry} "[Desktop Entry]
Type=Application
Name=Orvane
Comment=An illustrated talk about how software draws and moves on a screen
Exec=\"${program}\"
Icon=orvane
Categories=Office;Presentation;
StartupWMClass=orvane
Actions=presenter;

[Desktop Action presenter]
Name=With the Speaker's Notes
Exec=\"${program}\" --presenter
")
