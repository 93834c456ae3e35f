#pragma once
#include <string_view>

// Names that are asked for and don't ship. Nobody sees that something is not there, so the log says it once for each.
namespace MissingAssets {

void Note(std::string_view path);
// The game gets along without those: it asks whether there is one.
bool IsOptional(std::string_view path);

}
