#pragma once
#include "engine/core/ClassInfo.h"
#include "engine/core/Ref.h"
#include "superstars/Enums.h"

#include <array>

class SceneObject;
class Text;

// The labels of a superstar's six gem figures.
struct GemStats {
    RECORD(GemStats)
    using Figures = std::array<float, int(WrestlerStat::Count)>; // by WrestlerStat; only those of gems are filled

    Ref<Text> attack, power, agility, technique, resilience, cheat;

    std::array<Ref<Text>, int(WrestlerStat::Count)> ToArray() const; // the others are none
    Ref<SceneObject> GetStatObject(GemType color) const;
};
