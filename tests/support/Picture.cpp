#include "tests/support/Picture.h"

#include "engine/render/Screen.h"

#include <gtest/gtest.h>

#include <cstdlib>

static const char* Folder() { return std::getenv("SCREENSHOTS"); }

bool ArePicturesWanted() { return Folder() != nullptr; }

void KeepPicture(std::string_view name)
{
    if (!ArePicturesWanted()) return;
    const std::string file = std::string(Folder()) + "/" + std::string(name) + ".png";
    EXPECT_TRUE(Screen::Save(file)) << file << " cannot be written";
}
