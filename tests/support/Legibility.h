#pragma once
#include <string>
#include <vector>

// What is wrong with the texts that are on the screen now, a line each: a key or a placeholder that shows, a text that does not
// fit its box or the screen, letters too small to read.
std::vector<std::string> FindIllegibleTexts();
