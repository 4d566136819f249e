#pragma once

/// Reads the command line and opens the first scene: in a window, or headless where there is no display. Returns the
/// process's exit code. The game and the examples share it.
int RunProgram(int argc, char** argv);
