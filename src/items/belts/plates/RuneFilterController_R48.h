#pragma once
#include "items/belts/plates/RuneFilterItems_R48.h"
#include "items/belts/plates/RuneFilterManager_R48.h"
#include "ui/stack/UIScreen.h"

class Button;
class RuneInventoryScreen_R39;

// Finds buff runes by what they do, to look at them or to sell them all. Pushed as "frontEnd_medalFilter_r48" by the inventory, as
// "runeInventoryScreenScript".
class RuneFilterController_R48 : public UIScreen {
    COMPONENT(RuneFilterController_R48, UIScreen)
public:
    ENUM_IN_CLASS(FilterOption, OFFENSE = 0, DEFENSE, BOOSTED, CRITICAL_HIT, RARITY, TIER)

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;
    void OnClickApplyFilter();
    void OnClickSellAll();
    void ClearAll();

    // Each explains its group.
    void OnClickOffenseInfoButton() { Explain(FilterOption::OFFENSE); }
    void OnClickDefenseInfoButton() { Explain(FilterOption::DEFENSE); }
    void OnClickBoostedInfoButton() { Explain(FilterOption::BOOSTED); }
    void OnClickCriticalInfoButton() { Explain(FilterOption::CRITICAL_HIT); }
    void OnClickRarityInfoButton() { Explain(FilterOption::RARITY); }
    void OnClickTierInfoButton() { Explain(FilterOption::TIER); }

    // On old devices the game's own material overflows the edges of a list.
    static void FixBugOverflowOnLowHD(const Ref<SceneObject>& top);

    // Parts of the template
    Ref<SceneObject> middleContent, statItemTemplate, rarityItemTemplate;
    Ref<SceneObject> offenseGemGrid, offenseMoveGrid, defenseGrid, criticalGrid, rarityGrid, tierGrid;
    List<Ref<RuneFilter_StatItem_R48>> boostItemScripts; // in points, in percent
    Ref<RuneFilter_StatItem_R48> hpIncreaseItemScript;
    List<Ref<SceneObject>> infoButtons; // by FilterOption
    Ref<Text> txtResultNumber;
    Ref<Button> btnSellAll, btnApplyFilter;

private:
    using Manager = RuneFilterManager_R48;
    using Items = List<Ref<RuneFilter_StatItem_R48>>;
    void BuildItems();
    void BuildTiersAndRarities();
    Ref<RuneFilter_StatItem_R48> AddTo(Items& items, const Ref<SceneObject>& grid);
    void UpdateUI();
    void UpdateFiltersState();
    void Explain(FilterOption option);

    void OnClickOffenseGem(int place, bool state);
    void OnClickOffenseMove(int place, bool state);
    void OnClickDefense(int place, bool state);
    void OnClickBoostedType(BuffParamType type, bool state);
    void OnClickSpecialEffect(Manager::SpecialStatType stat, bool state);
    void OnClickRarity(RuneRarity rarity);
    void OnClickTier(int tier);
    void OnDustRuneCallback(bool success);

    Items offenseGemItemScripts, offenseMoveItemScripts, defenseItemScripts, criticalItemScripts, rarityItemScripts, tierItemScripts;
    Ref<RuneInventoryScreen_R39> runeInventoryScreen_R39;
    Ptr<Manager> runeFilterManager;
};
