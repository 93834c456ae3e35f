#include "factions/invasion/shared/InvasionPopupController_r28.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "factions/invasion/InvasionTeam_r28.h"
#include "factions/invasion/shared/InvasionMembersCellController_r28.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(InvasionPopupController_r28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_popup_r28");
    FIELDS(titleText, descriptionText, promoteDescriptionText, okButton, cancelButton, continueButton, kickButton, promoteButton)
    FIELDS(demoteButton, neverShowAgainToggle, plainTextObject, neverShowAgainObject, memberManageObject, memberCell)
    OPTIONAL_FIELDS(openTeamObject, closeTeamObject)
    BUTTONS(OnTappedOk, OnTappedContinue, OnTappedKick, OnTappedPromote, OnTappedDemote)
    OPERATIONS(OnChangedNeverShowAgainToggle)
}

void InvasionPopupController_r28::Show(DisplayType type, std::string_view titleKey, Map<std::string, Any> more)
{
    more.Set(kDisplayType, type);
    more.Set(kTitle, ZQXLocalization::Get(titleKey));
    UIManager::Instance()->QueuePush(PREFAB_NAME, New<ScreenInfo>(std::move(more)));
}

void InvasionPopupController_r28::Setup()
{
    neverShowAgainToggle->changed += Bind(this, &InvasionPopupController_r28::OnChangedNeverShowAgainToggle);
}

Routine InvasionPopupController_r28::PushRoutine(Ptr<ScreenInfo> info)
{
    m_type = info->TryGet<DisplayType>(kDisplayType);
    m_toggleShow = info->TryGet<Callback<bool>>(kToggleShowCallback);
    m_ok = info->TryGet<Callback<>>(kOkCallback);
    m_close = info->TryGet<Callback<>>(kCloseCallback);
    m_right = info->TryGet<Callback<>>(kRightButtonCallback);
    m_left = info->TryGet<Callback<>>(kLeftButtonCallback);
    m_canPromote = info->TryGet<bool>(kIsPromoted);
    m_member = info->TryGet<Ptr<InvasionTeamMember_r28>>(kMember);
    m_rank = info->TryGet<int>(kRank);
    Write(titleText, info->Get<std::string>(kTitle));
    Write(descriptionText, info->TryGet<std::string>(kDescription));

    const bool isPlain = m_type == DisplayType::PlainText || m_type == DisplayType::PlainTextWithCheckbox;
    const bool isManaging = m_type == DisplayType::MemberManage, asks = !isPlain && !isManaging;
    if (isPlain || m_type == DisplayType::Warning) neverShowAgainToggle->SetOnSilently(false);
    Switch(plainTextObject, isPlain || m_type == DisplayType::Warning);
    Switch(neverShowAgainObject, asks || m_type == DisplayType::PlainTextWithCheckbox);
    Switch(openTeamObject, m_type == DisplayType::OpenTeam);
    Switch(closeTeamObject, m_type == DisplayType::CloseTeam);
    Switch(memberManageObject, isManaging);
    Switch(okButton, isPlain);
    for (const Ref<SceneObject>& button : {cancelButton, continueButton}) Switch(button, asks);
    Switch(kickButton, isManaging);
    Switch(promoteButton, isManaging && m_canPromote);
    Switch(demoteButton, isManaging && !m_canPromote);
    if (isManaging) ShowMember();
    co_await UIScreen::PushRoutine(info);
}

void InvasionPopupController_r28::ShowMember()
{
    Write(promoteDescriptionText,
        ZQXLocalization::Get(m_canPromote ? "!!INVASION_PROMOTE_LEADER_DESCRIPTION" : "!!INVASION_DEMOTE_LEADER_DESCRIPTION"));
    if (!m_member) return;
    const Ptr<MembersCell> row = New<MembersCell>();
    row->Member = m_member;
    row->Rank = m_rank;
    memberCell->view = [](const Ptr<InvasionTeamMember_r28>& member) {
        FactionInvasionTeamManager_R28::Instance()->OnOpenPlayerInfoProcess(member);
    };
    memberCell->Populate(row, nullptr); // no menu of its own
}

// ---- Answers

void InvasionPopupController_r28::OnTappedOk()
{
    std::exchange(m_ok, {})(); // a second tap only closes, as with the others
    CloseScreen();
}
void InvasionPopupController_r28::OnTappedContinue()
{
    std::exchange(m_right, {})();
    CloseScreen();
}
void InvasionPopupController_r28::OnTappedKick()
{
    if (m_type == DisplayType::MemberManage) std::exchange(m_left, {})();
    CloseScreen();
}
void InvasionPopupController_r28::OnTappedPromote()
{
    if (m_type == DisplayType::MemberManage) std::exchange(m_right, {})();
    CloseScreen();
}
void InvasionPopupController_r28::OnTappedDemote()
{
    if (m_type == DisplayType::MemberManage && m_right && m_member && !IsClosing())
        SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!INVASION_POPUP_DEMOTE_CONFIRMATION_TITLE"),
            ZQXLocalization::Fill("!!INVASION_POPUP_DEMOTE_CONFIRMATION", Text::Literal(m_member->Name)), m_right, nullptr);
    CloseScreen();
}
void InvasionPopupController_r28::OnChangedNeverShowAgainToggle(bool isOn) { m_toggleShow(isOn); }

void InvasionPopupController_r28::CloseScreen()
{
    if (!IsClosing()) m_close();
    UIScreen::CloseScreen();
}
