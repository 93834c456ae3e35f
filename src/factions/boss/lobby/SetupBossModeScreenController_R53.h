#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class FBLineupBossInfoController_R53;
class Image;
class Text;
struct FBRoomSlotData_R53;

// One of the four places.
class SetupBossModeSlot_R53 : public Component {
    COMPONENT(SetupBossModeSlot_R53, Component)
public:
    void PopulateSetupScreenSlots(const Ptr<FBRoomSlotData_R53>& slot); // none: an empty place
    void UpdateWrestler(const FBRoomSlotData_R53& slot);
    void UpdateStatus(bool isConnected);

    Ptr<FBRoomSlotData_R53> data;

    // Parts of the template
    Ref<Image> SSImage;
    Ref<Text> SSName, YouText, StatusText;
};

// Shows who has arrived for the fight against the faction's boss, until all are there.
class SetupBossModeScreenController_R53 : public UIScreen {
    COMPONENT(SetupBossModeScreenController_R53, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "setup_boss_battle_popup_r53";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostTween() override;
    void Back() override {}                                  // it goes when all have arrived
    void UpdateSetupFBPlayerStatus(const std::string& data); // as the battle server sends it: "player,superstar-player,..."
    void PrepareToClose();

    // Parts of the template
    Ref<SceneObject> m_SlotHolder, m_SlotPrefab;
    Ref<FBLineupBossInfoController_R53> bossInfoScript;
    Ref<SceneObject> boostSlotHolder, boostTilePrefab, scoutBoostText;
    List<Ref<SetupBossModeSlot_R53>> slotLists;

private:
    void InitSlotsPart();
    void InitBoostPart();
    Routine CloseSoon();
};
