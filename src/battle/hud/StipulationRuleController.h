#pragma once
#include "battle/rules/Enums.h"
#include "core/Singleton.h"
#include "engine/core/List.h"

class AlternateGemWeightData;
class GemModSpawnData;
class SurvivalMatchData;

// The special rules of the active quest, and their icons: a modifier that keeps coming, and for each colour whether it comes
// more often, less often or not at all.
class StipulationRuleController : public ZQXSingleton<StipulationRuleController> {
    COMPONENT(StipulationRuleController, ZQXSingleton<StipulationRuleController>)
public:
    ENUM_IN_CLASS(GemStatus, None = 0, Plus, Minor, Banned)
    // In the order of the icon slots, which begin with that of the modifier.
    static constexpr GemType kGems[] = {GemType::Red, GemType::Blue, GemType::Green, GemType::Black, GemType::Yellow, GemType::Purple};

    static bool HasRule(SpecialSubMatchType rule); // the active quest
    static bool IsSurvivalMatch() { return HasRule(SpecialSubMatchType::Survival); }
    static bool IsGemModSpawnMode() { return HasRule(SpecialSubMatchType::GemModSpawn); }
    static bool IsAlternateGemRateMode() { return HasRule(SpecialSubMatchType::AlternateGemRate); }

    void LoadData();
    // Shows the slots that the rule needs; the others stay as they are. Each has its picture in its first child.
    void ShowGemInfoDataInsidePopup(const List<Ref<SceneObject>>& slots, SpecialSubMatchType rule);
    void ShowGemInfoData(const List<Ref<SceneObject>>& slots, SpecialSubMatchType rule); // not for won quests that score

    Ptr<SurvivalMatchData> SurvivalData;
    Ptr<GemModSpawnData> GemModData;
    std::string GemModTexturePath;
    Ptr<AlternateGemWeightData> AlternateData;
    List<GemStatus> ListGemStatus; // as kGems
    List<GemType> ListGemPlus, ListGemMinor, ListGemBanned;
};
