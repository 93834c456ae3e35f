#pragma once
#include <string>
#include <vector>

// Each text and picture that the screen shows now, with the path of its object: to compare two ways to one page.
std::vector<std::string> ShownParts();
