#pragma once
#include "engine/core/Enum.h"
#include "ui/stack/UIScreen.h"

class InvasionMembersCellController_r28;
class InvasionTeamMember_r28;
class Text;
class Toggle;

// The popup of invasions. What it shows and asks depends on its layout.
//
//     InvasionPopupController_r28::Show(DisplayType::Warning, "!!INVASION_POPUP_TITLE_WARNING",
//         {{"description", ZQXLocalization::Get("!!INVASION_LEAVE_TEAM_WARNING")}, {"rightButtonCallback", Callback<>(leave)}});
class InvasionPopupController_r28 : public UIScreen {
    COMPONENT(InvasionPopupController_r28, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_invasion_popup_r28";
    // OK; OK and a box not to show it again; the other three ask whether to continue, with the same box.
    ENUM_IN_CLASS(DisplayType, PlainText = 0, PlainTextWithCheckbox, Warning, OpenTeam, CloseTeam, MemberManage)

    // What travels with its push; all but the title may be missing.
    static constexpr const char *kDisplayType = "displayType", *kTitle = "title", *kDescription = "description";
    static constexpr const char* kToggleShowCallback = "toggleShowCallback";   // Callback<bool>: the box was ticked or cleared
    static constexpr const char* kOkCallback = "okCallback";                   // Callback<>, as those that follow
    static constexpr const char* kCloseCallback = "closeCallback";             // however it closes
    static constexpr const char* kRightButtonCallback = "rightButtonCallback"; // Continue, Promote or Demote
    static constexpr const char* kLeftButtonCallback = "leftButtonCallback";   // Kick
    static constexpr const char* kIsPromoted = "isPromoted";                   // bool: the member can be promoted
    static constexpr const char* kMember = "member";                           // Ptr<InvasionTeamMember_r28>
    static constexpr const char* kRank = "rank";                               // int: the member's place in the list

    static void Show(DisplayType type, std::string_view titleKey, Map<std::string, Any> more = {});

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void OnTappedOk();
    void OnTappedContinue();
    void OnTappedKick();
    void OnTappedPromote();
    void OnTappedDemote();
    void OnChangedNeverShowAgainToggle(bool isOn);

private:
    void ShowMember();

    Ref<Text> titleText, descriptionText, promoteDescriptionText;
    Ref<SceneObject> okButton, cancelButton, continueButton, kickButton, promoteButton, demoteButton;
    Ref<Toggle> neverShowAgainToggle;
    Ref<SceneObject> openTeamObject, closeTeamObject, plainTextObject, neverShowAgainObject, memberManageObject;
    Ref<InvasionMembersCellController_r28> memberCell;

    DisplayType m_type = DisplayType::PlainText;
    Callback<bool> m_toggleShow;
    Callback<> m_ok, m_close, m_right, m_left;
    bool m_canPromote = false;
    Ptr<InvasionTeamMember_r28> m_member;
    int m_rank = 0;
};
