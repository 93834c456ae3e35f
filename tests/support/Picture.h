#pragma once
#include <string_view>

// Tests leave pictures to be looked at when the environment names a folder: SCREENSHOTS=folder ./test Gallery
bool ArePicturesWanted();
void KeepPicture(std::string_view name); // of the screen as it is now
