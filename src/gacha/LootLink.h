#pragma once
#include <string_view>

// Opens the page of a loot event. False when nothing of that id can be pulled from now.
bool OpenLoot(std::string_view eventID);
