#pragma once
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class Button;
class Image;
class MentorAvailableScroller_R49;
class MentorItemData;
class MentorTitle_R49;
class Sprite;
class Text;

// A screen before a match whose superstars show their mentors.
struct IMentorSlotHolderScreen_R49 {
    virtual ~IMentorSlotHolderScreen_R49() = default;
    virtual List<Ptr<WrestlerItem>> GetPlayerWrestlers() const = 0; // the player's line-up
};

// Changes the mentors of up to two superstars right before a match; only mentors who help in it are listed.
// Pushed as "fe_change_mentor_screen_r49" with the superstars as "wrestlers".
class ChangeMentorScreen_R49 : public UIScreen {
    COMPONENT(ChangeMentorScreen_R49, UIScreen)
public:
    static void Show(); // for the line-up of the screen on top, if that holds mentors

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;

    // Changes from elsewhere; they are shown as soon as this screen is on top again.
    void OnEquipOrUnequipBeltMEE(const Ptr<WrestlerItem>& wrestler);
    void OnUpdateEntourageOrRemoveTrainee(const std::string& wrestlerID);

    void OnClickMentorTile(const Ref<MentorAvailableScroller_R49>& panel, const Ref<MentorTitle_R49>& tile);
    void OnClickSetMentor();
    void OnClickTooltip();

    // Parts of the template
    Ref<SceneObject> m_ScrollerContainer, panelPrefab, m_TooltipParent;
    Ref<Text> m_CurrencyBalanceAmountLbl, m_CurrencyRequireAmountLbl, m_ButtonSetLbl;
    Ref<Button> m_ButtonSet;
    Ref<Image> m_ButtonSetImg, m_CurrencyRequireImg;
    Ptr<Sprite> m_BlueBackgroundSprite, m_YellowBackgroundSprite, m_GreyBackgroundSprite; // the first one, another one, none

private:
    static constexpr int kPanels = 2;
    const Ptr<WrestlerItem>& Mentored() const; // whose panel holds the chosen mentor
    void Reload();
    void Select(const Ref<MentorAvailableScroller_R49>& panel, const Ptr<MentorItemData>& mentor);
    void ShowPrice();
    void OnContractBroken();
    void Confirm();
    void Send();
    Routine ShowChange(bool success);

    List<Ref<MentorAvailableScroller_R49>> m_ScrollerList;
    Ref<MentorAvailableScroller_R49> m_panel;
    Ptr<MentorItemData> m_selected;
    bool m_ShouldReloadOnFocus = false;
};
