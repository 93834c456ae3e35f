#pragma once
#include "items/flags/FlagManager.h"
#include "items/flags/FlagScrollController.h"
#include "items/flags/FlagSortType.h"
#include "ui/stack/UIScreen.h"

class DropDownMenu;
class FlagBonusController;
class FlagSlotUI;
class FlagTileScript;
class ScrollView;
class Text;

class FlagTileData : public FlagRowData {
public:
    bool IsThisFlag(std::string_view id, bool unlocked) const;

    Ptr<FlagUI> flagUI;
};

// Where the player fills a slot for flags: the flag that it holds stands on top, and below it all others that fit, owned and on
// offer. Opened with "FlagSlotUI", the slot.
class FlagMainController : public UIScreen {
    COMPONENT(FlagMainController, UIScreen)
public:
    using SortType = FlagSortType;

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    Routine PopRoutine() override;
    void OnFocus() override;

    std::string GetSlotName() const;

    // For its tiles
    void DisableDimUI();
    void ResetScroller();
    void UpdateScrollerAndSort() { DoSortFlagList(); }
    void PopulateEquipedFlag(bool playsEffect);

    void OnClickSortOpen();
    void OnClickSortType(int index);

    // For the tutorial's hand; none when there is nothing to point at.
    Ref<SceneObject> GetPVEFlagForTutorial(std::string_view step, std::string_view flagId);
    Ref<SceneObject> GetPVEUnlockedFlagForTutorial(std::string_view step, std::string_view flagId);
    Ref<SceneObject> GetEquippedFlagGo() const;
    Ref<SceneObject> GetEquippedFlagUpgradeButton() const;
    void PreventScroll();
    void ResumeScroll();

    // Parts of the template
    Ref<SceneObject> emptySlot, equipedArea, flagTilePrefab, nothingToShow;
    Ref<FlagBonusController> measuringBonus; // out of sight
    Ref<FlagScrollController> scroller;
    Ref<ScrollView> scrollRect;
    Ref<DropDownMenu> sortMenu;
    Ref<Text> sortText;

private:
    using Entry = Ptr<FlagTileData>;

    void Follow(bool isOn);
    void Populate();
    void RebuildList();
    void DoSortFlagList();
    void ShowRows(const List<Entry>& rows, bool keepPosition);
    float Measure(const UserFlagData& flag);
    List<Ref<FlagTileScript>> ShownTiles() const; // of the list
    Ref<FlagTileScript> TileOf(std::string_view flagId) const;
    Ref<SceneObject> PointAt(std::string_view flagId, bool unlocked, const Function<Ref<SceneObject>, FlagTileScript&>& part);

    void OnFlagsReplaced();
    void OnNewFlagAdded(Ptr<UserFlagData> flag) { StartRoutine(ShowNewFlag(std::move(flag))); }
    Routine ShowNewFlag(Ptr<UserFlagData> flag);
    void OnFlagUpgraded(Ptr<FlagData> before, Ptr<UserFlagData> flag);
    void OnFlagEquiped(Ptr<FlagSlot> slot) { StartRoutine(ShowEquipped(std::move(slot))); }
    Routine ShowEquipped(Ptr<FlagSlot> slot);
    void OnFlagExpired(Ptr<UserFlagData> flag, Ptr<FlagSlot> slot, bool isTop);

    Ptr<FlagManager> flagManager; // held for as long as it is followed
    Ptr<FlagSlotUI> flagSlotUI;
    Ptr<UserFlagData> equipedFlagData; // on top; may be none
    List<Entry> scrollerDataList;      // in the order of the table
    SortType currentSortType = SortType::Rank;
    Ref<FlagTileScript> equipedFlagTile;
};
