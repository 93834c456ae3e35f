#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class BuffRuneEffectData;

// One secondary effect of a buff rune. What is no number in the texts it is made from counts as 0.
class SecondEffectData {
public:
    explicit SecondEffectData(const List<std::string>& parts);    // id, level and value
    SecondEffectData(std::string id, std::string_view valueText); // at level 1

    std::string ToString() const;               // as the server sends it: "id:level:value"
    Ptr<BuffRuneEffectData> EffectData() const; // none when the table of effects lacks it

    std::string ID;
    int Level = 1;
    float Value = 0;
};
