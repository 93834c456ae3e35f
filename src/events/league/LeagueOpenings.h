#pragma once
#include "engine/core/List.h"

#include <string>

// What a league opens to the player who reaches it.
struct LeagueOpening {
    std::string text, texture; // in the player's language; the picture may be empty

    static List<LeagueOpening> Chapters(int league); // roads, then tours
    static List<LeagueOpening> Features(int league);
    static std::string GetDiffModeString(int difficulty); // "" for an unknown one
};
