#pragma once
#include "engine/core/List.h"

#include <string>

// Starts another program of the desktop and goes on; not where no window is open, since nobody looks. False: it cannot be found.
bool StartProgram(std::string program, List<std::string> words);
