#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class BeltItem_R39;
class Image;
class NonBuffRuneEffectData;
class Text;

// One line of what a belt gives: in percent, and in points.
class StrapStatsItem_R48 : public Component {
    COMPONENT(StrapStatsItem_R48, Component)
public:
    void SetStatsValue(float percent, float flat); // hides itself without either
    Ref<Text> label, percentValue, absoluteValue;
    Color greenColor, greyColor; // for what helps, and what costs
};

// What a belt with its runes does for its wearer, summed up.
class StrapStatsInfo_R48 : public Component {
    COMPONENT(StrapStatsInfo_R48, Component)
public:
    void Populate(const BeltItem_R39& belt); // hides itself when that is nothing
    void UpdateStatsValue(const BuffList& buffs);

    // What a buff adds to a line; 0 when it belongs to another.
    static float GetGemDamagge(const BuffData& buff, GemType gem, BuffParamType param, BuffType type);
    static float GetMoveDamagge(const BuffData& buff, GemType gem, BuffParamType param, BuffType type);
    static float GetGemDefense(const BuffData& buff, BuffParamType param); // of any colour; so is the next
    static float GetMoveDefense(const BuffData& buff, BuffParamType param);

    static std::string DescribeStats(const BeltItem_R39& belt); // in words: the sums that are not 0, a line for each

    Ref<StrapStatsItem_R48> redGemDmgStats, greenGemDmgStats, purpleGemDmgStats, blueGemDmgStats, yellowGemDmgStats, attackGemDmgStats,
        lootGemDmgStats;
    Ref<StrapStatsItem_R48> redMoveDmgStats, greenMoveDmgStats, purpleMoveDmgStats, blueMoveDmgStats, yellowMoveDmgStats, blackMoveDmgStats;
    Ref<StrapStatsItem_R48> gemDefenseStats, moveDefenseStats, gemCritRateStats, moveCritRateStats, gemCritDmgStats, moveCritDmgStats,
        gemDodgeRateStats, moveDodgeRateStats, hpStats;
};

// One effect of the belt itself, or of a whole set of runes.
class StrapBonusItem_R48 : public Component {
    COMPONENT(StrapBonusItem_R48, Component)
public:
    void Populate(const Ptr<NonBuffRuneEffectData>& effect); // hides itself without one
    Ref<Image> icon;
    Ref<Text> textEffect;
};

class StrapAndSetBonus_R48 : public Component {
    COMPONENT(StrapAndSetBonus_R48, Component)
public:
    void Populate(const BeltItem_R39& belt);
    static List<Ptr<NonBuffRuneEffectData>> EffectsOf(const BeltItem_R39& belt); // one may be missing

    Ref<SceneObject> itemTemplate, parent;

private:
    List<Ref<StrapBonusItem_R48>> listBonusItem; // grows, and is used again
};
