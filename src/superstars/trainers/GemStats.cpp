#include "superstars/trainers/GemStats.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"

DESCRIBE(GemStats) { FIELDS(attack, power, agility, technique, resilience, cheat) }

std::array<Ref<Text>, int(WrestlerStat::Count)> GemStats::ToArray() const
{
    using enum WrestlerStat;
    std::array<Ref<Text>, int(Count)> labels;
    labels[int(ATK)] = attack;
    labels[int(PWR)] = power;
    labels[int(AGI)] = agility;
    labels[int(TEC)] = technique;
    labels[int(RES)] = resilience;
    labels[int(CHT)] = cheat;
    return labels;
}
Ref<SceneObject> GemStats::GetStatObject(GemType color) const
{
    const WrestlerStat stat = StatOfColor(color);
    const Ref<Text> label = stat == WrestlerStat::None ? nullptr : ToArray()[size_t(stat)];
    return label ? Ref<SceneObject>(&label->GetObject()) : nullptr;
}
