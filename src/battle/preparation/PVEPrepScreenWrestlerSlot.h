#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

class HealthInfoGroup;
class InvasionMapNodeSlotStateData;
class InvasionOpponentHealthInfo_r28;
class MentorSlotPrematchScreen_R49;
class Text;
class VersusTourneyItemData;
class WrestlerTileScript;

ENUM(WrestlerSlotMode, PrepScreen = 0, DefensiveSS, OffensiveSS)

// One place of a line-up on the screens before a battle. Its superstar stands there as a card; an empty one asks to be filled.
class PVEPrepScreenWrestlerSlot : public Component {
    COMPONENT(PVEPrepScreenWrestlerSlot, Component)
public:
    // `index` counts from 0. Without a tourney the present one decides who may stand here, if the battle is one of it.
    void Populate(Ptr<WrestlerItem> wrestler, bool isOpponent, int index, const Ptr<VersusTourneyItemData>& tourney = nullptr);
    void Refresh(); // the health, which changes with time
    void SetVisible(bool visible);
    void SubscribeHealWrestlerEvent(Callback<> healed);
    void UpdateLinkIcon(bool hasLink);
    void UpdateUIMentorSlot(const List<Ptr<WrestlerItem>>& lineUp);
    void UpdateTrainerBuffCount(int count);

    // In invasions, where foes keep the wounds of earlier attacks.
    void InvasionPopulate(const Ptr<WrestlerItem>& wrestler, bool isOpponent, const Ptr<InvasionMapNodeSlotStateData>& slot);
    void InvasionRefresh();

    // The mark of a class that beats one of the others lies ready below each slot; weak devices get another.
    static void MakeAdvantages(
        const List<Ref<PVEPrepScreenWrestlerSlot>>& slots, const Ref<SceneObject>& look, const Ref<SceneObject>& lookOfWeakDevices);
    // The sequence waits first, and until the slot can be seen.
    void UpdateRPSFX();
    void UpdateRPSFXSequence(float delay);
    void StopRPSCoroutine() { m_advantage.Stop(); }

    void OnClickBook();   // chooses who stands here
    void OnClickManage(); // makes the superstar better

    // Tells all about the superstar, over PopupParent.
    void OnClickSuperstarInfo() { OnClickSuperstarInfoByOpponent(IsOpponent, /*inInvasion=*/false); }
    void OnClickSuperstarInfoFromInvasion() { OnClickSuperstarInfoByOpponent(IsOpponent, /*inInvasion=*/true); }
    void OnClickSuperstarInfoByOpponent(bool isOpponent, bool inInvasion);
    void OnCloseSuperstarInfo();

    WrestlerSlotMode SlotMode = WrestlerSlotMode::PrepScreen;
    int Slot = 1; // from 1
    Ptr<WrestlerItem> Wrestler;
    bool IsOpponent = false;
    GenderType mSlotGender{}; // who may stand here
    Ref<SceneObject> PopupParent, ClickToSelect;

    // Parts of the template
    Ref<WrestlerTileScript> tile;
    Ref<HealthInfoGroup> healthInfo;
    Ref<InvasionOpponentHealthInfo_r28> invasionHealth;
    Ref<MentorSlotPrematchScreen_R49> mentorSlot;
    Ref<SceneObject> linkIcon, trainerCount, manageButton, infoButton;
    List<TorvoBadgeData> mTorvoQuestBadges;
    Ref<SceneObject> classAdvantage; // the place of its effect, which the screen brings along
    Ref<SceneObject> requiredGroup;  // who is wanted here, while nobody stands here
    Ref<Text> trainerCountLabel, requiredLabel;

private:
    GenderType FindGender(int index, const Ptr<VersusTourneyItemData>& tourney) const;
    Routine ShowAdvantageLater(float delay);

    RoutineHandle m_advantage;
};
