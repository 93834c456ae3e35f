#pragma once

enum class SpecialMatchType : int;

// What follows from the kind of a match.
class SpecialMatchTypeMethods {
public:
    static int GetOpponentCount(SpecialMatchType match); // a gauntlet has as many as the active quest
};
