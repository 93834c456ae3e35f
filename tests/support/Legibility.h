#pragma once
#include <string>
#include <vector>

class TestRun;

// What is wrong with the texts that are on the screen now, a line each: a key or a placeholder that shows, a text that does not
// fit its box or the screen, letters too small to read.
std::vector<std::string> FindIllegibleTexts();

// Fails the test for each of them, in a small, a large and the usual window. Keeps a picture of each size when pictures are wanted.
void ExpectLegible(TestRun& run, const std::string& place);
