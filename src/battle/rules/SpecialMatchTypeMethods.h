#pragma once

enum class SpecialMatchType : int;

class SpecialMatchTypeMethods {
public:
    static int GetOpponentCount(SpecialMatchType match); // a gauntlet has as many as the active quest
};
