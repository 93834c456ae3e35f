#pragma once
#include <string_view>
#include <utility>

// Tests leave pictures to be looked at when the environment names a folder: SCREENSHOTS=folder ./test Gallery
bool ArePicturesWanted();
void KeepPicture(std::string_view name); // of the screen as it is now

// A small phone, a sharp one, a tablet, and the one that tests go on with.
inline constexpr std::pair<int, int> kScreenSizes[] = {{360, 640}, {1080, 1920}, {768, 1024}, {540, 960}};
