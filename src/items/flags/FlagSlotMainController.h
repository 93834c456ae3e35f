#pragma once
#include "items/flags/FlagManager.h"
#include "items/flags/FlagScrollController.h"
#include "ui/stack/UIScreen.h"

class FlagBonusController;
class FlagSlotTileScript;
class FlagSlotUI;
class RecyclingCell;
class ScrollView;

class FlagSlotTileData : public FlagRowData {
public:
    bool IsThisSlot(std::string_view id, bool unlocked) const;

    Ptr<FlagSlotUI> flagSlotUI;
};

// All slots for flags, with what flies in them. The player buys slots here, and a tap on one leads to the flags that fit.
class FlagSlotMainController : public UIScreen {
    COMPONENT(FlagSlotMainController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void OnLostFocus() override;

    // For its tiles
    void DisableEquipedFlagDimUI();
    void ResetScroller();
    Ref<FlagSlotTileScript> GetSlotScript(std::string_view slotId) const; // while it is in view

    // For the tutorial's hand; none when there is nothing to point at.
    Ref<SceneObject> GetUnlockSlotButtonForTutorial(std::string_view step, std::string_view slotId);
    Ref<SceneObject> GetPVESlotForTutorial(std::string_view step, std::string_view slotId);
    void PreventScroll();
    void ResumeScroll();

    // Parts of the template
    Ref<FlagScrollController> scroller;
    Ref<ScrollView> scrollRect;
    Ref<FlagBonusController> measuringBonus; // out of sight
    float slotHeightDefault = 240;           // without a flag
    float slotHeightLocked = 168;            // until the player's level opens it

private:
    void Follow(bool isOn);
    void Populate();
    float GetRowHeight(const FlagSlot& slot);
    void UpdateCellViewLayout(const Ref<RecyclingCell>& cell);
    Ref<FlagSlotTileScript> JumpTo(std::string_view slotId, bool unlocked);

    void OnFlagsReplaced();
    void OnSlotUnlocked(Ptr<FlagSlot> slot) { StartRoutine(ShowUnlocked(std::move(slot))); }
    Routine ShowUnlocked(Ptr<FlagSlot> slot); // none when it was owned already
    void OnFlagUpgraded(Ptr<FlagData> before, Ptr<UserFlagData> flag);
    void OnEquipedFlagExpired(Ptr<UserFlagData> flag, Ptr<FlagSlot> slot, bool isTop);

    Ptr<FlagManager> flagManager; // held for as long as it is followed
    List<Ptr<FlagSlotTileData>> m_rows;
};
