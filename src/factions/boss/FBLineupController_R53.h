#pragma once
#include "engine/core/Enum.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class BossItem;
class CanvasGroup;
class FBLineupBossInfoController_R53;
class FBLineupController_R53;
class Image;
class LobbySuperstar;
class MentorSlotPrematchScreen_R49;
class Text;

// The place of one style in the boss lineup.
class FBLineupSlot_R53 : public Component {
    COMPONENT(FBLineupSlot_R53, Component)
public:
    ENUM_IN_CLASS(State, Set = 0, NotSet)

    void Init(int index, const Ref<FBLineupController_R53>& screen);
    void SetWrestler(const Ptr<WrestlerItem>& superstar); // the hurt are healed first
    void SetupWrestler();                                 // as the server has it
    void UpdateWreslter();                                // his form, skin or breaker may have changed
    void Place(const Ptr<WrestlerItem>& superstar);       // hurt or not
    void Clear();
    void AutoFill(List<Ptr<WrestlerItem>>& hurt); // the best of this style; who is hurt has to be healed first
    void SelectWrestler();
    void OnClick();
    void OnClickLockIcon();
    std::string StyleName() const;

    Ptr<WrestlerItem> wrestlerItem; // none: a free place
    SuperstarStyleType subClass = SuperstarStyleType::None;
    State slotState = State::NotSet;

private:
    void UpdateWrestlerInfo();
    Routine OpenHealthModalCo(Ptr<WrestlerItem> superstar);

    Ref<FBLineupController_R53> lineupControllerR53;
    bool skipHealthCheck = false; // for who was healed just now

    // Parts of the template
    Ref<SceneObject> emptyPart, setPart, lockPart;
    Ref<Text> styleText, nameText;
    Ref<Image> styleIcon, mysteryPortrait;
    Ref<LobbySuperstar> superstarLook;
    List<Ref<Image>> rarityStars;
    Ref<MentorSlotPrematchScreen_R49> mentorSlotUI;
};

// The player's lineup against the faction boss, one superstar of each style: "fb_lineup". With a "close_callback", it runs when the
// screen has closed.
class FBLineupController_R53 : public UIScreen {
    COMPONENT(FBLineupController_R53, UIScreen)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnEnabled() override;

    void UpdateSaveButton();
    void UpdateSlotUI();
    void ShowManagetWidget(const Ref<FBLineupSlot_R53>& slot);
    GenderType GetBossGender() const; // whom the boss fights

    void OnClickAutoFill();
    void OnClickSaveLineup();
    void OnClickManage();
    void OnClickReplace();
    void OnClickTakeOut();
    void OnClickCloseWidget();

private:
    bool ableToSave() const;

    Ptr<BossItem> bossItem; // may be none
    Ref<FBLineupSlot_R53> selectSlot;

    // Parts of the template
    Ref<FBLineupBossInfoController_R53> bossInfo;
    List<Ref<FBLineupSlot_R53>> lineupSlots;
    Ref<SceneObject> manageWidget;
    Ref<CanvasGroup> saveButtonLook;
};
