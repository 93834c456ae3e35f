#include "factions/chat/FactionChatPopupController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/UserSuspensionManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "factions/chat/FactionChatListController.h"
#include "factions/chat/HealHelp.h"
#include "factions/chat/HealRequestPlaces.h"
#include "factions/feud/FeudWays.h"
#include "factions/headquarters/FactionStoreController.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/ICMultiplayerEvent.h"
#include "social/ChatChannelManager.h"
#include "social/ChatWriter.h"
#include "social/FactionChatChannel.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/Tell.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionChatPopupController)
{
    FIELDS(tabManager, tabChatParent, tabChatUIParent, tabLogParent, tabInvasionParent, notJoinInvasionParent, chat, healPlaces, chatInput,
        tokenCountText, totalRequestText, helpAllButton, helpAllBtnHitEffect)
    OPTIONAL_FIELDS(feudButton)
    BUTTONS(OnChangeTabClick, OnClickSend, OnclickHealAll, OnclickHelpAllInfo, OnShowHelpInfoClick, OnClickViewInvasionTeam)
    BUTTONS(BacktoReward, onClickGoToFeud, OnClickStore)
}

// When the server has formed the invasion's teams anew, the player hears of that first.
static void AfterNewsOfTeams(Callback<> then)
{
    if (const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance())
        invasions->CheckAndShowInvasionReformatTeamInfo(std::move(then));
    else then();
}

void FactionChatPopupController::Open()
{
    // Members may talk also when nobody has told who needs help.
    const auto open = [](bool, const Value&) {
        if (UIManager::Instance()) UIManager::Instance()->QueuePush(templateName); // the game may have started again
    };
    AfterNewsOfTeams([open] { AllianceManager::Instance()->UpdateHealRequestData(open, /*block=*/true); });
}

void FactionChatPopupController::Setup()
{
    m_writer =
        ChatWriter::For(chatInput, {.quota = ChatWriter::Quota::Common, .hasPause = true, .forgetsRefused = true, .isForFaction = true},
            Bind(this, &FactionChatPopupController::SendChat));
    chat->onRefreshed += Bind(this, &FactionChatPopupController::UpdateHelpAllBar);
    PlayerInfoScript::Resources().OnFactionTokenConsumed += Bind(this, &FactionChatPopupController::UpdateHelpAllBar);
    ICMultiplayerEvent::OnInvationTeamReformated += Bind(this, &FactionChatPopupController::OnTeamsReformed);
}

void FactionChatPopupController::OnDestroyed()
{
    ICMultiplayerEvent::OnInvationTeamReformated -= Bind(this, &FactionChatPopupController::OnTeamsReformed);
    if (PlayerInfoScript::Instance())
        PlayerInfoScript::Resources().OnFactionTokenConsumed -= Bind(this, &FactionChatPopupController::UpdateHelpAllBar);
}

void FactionChatPopupController::OnTeamsReformed()
{
    if (UIManager::Instance()->GetAllScreens().Contains(this)) AfterNewsOfTeams(Bind(this, &FactionChatPopupController::CloseScreen));
}

Routine FactionChatPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    ChatChannelManager& channels = *ChatChannelManager::Instance();
    if (!channels.IsSubscribedToFaction() && AllianceManager::IsInFaction())
        channels.SubscribeToFactionChannels(AllianceManager::Instance()->PlayerAlliance->ID);
    currentChatTab = FactionChatTab::Chat;
    SwitchTabUI();
    UpdateHelpAllBar();
    co_await UIScreen::PushRoutine(info);
    TeachHelp();
}

Routine FactionChatPopupController::PopRoutine()
{
    MarkAsRead();
    return UIScreen::PopRoutine();
}

void FactionChatPopupController::OnFocus()
{
    AllianceManager::Instance()->UpdateHealRequestData();
    UIScreen::OnFocus();
}

// ---- Tabs

void FactionChatPopupController::OnChangeTabClick(int tab)
{
    MarkAsRead();
    currentChatTab = FactionChatTab(tab);
    SwitchTabUI();
}

// When a page comes and when it goes: lines come while it is read.
void FactionChatPopupController::MarkAsRead() const
{
    LKPlayerData& player = PlayerInfoScript::Player();
    if (currentChatTab == FactionChatTab::Chat) player.ResetAllianceChatStackCounter();
    else if (currentChatTab == FactionChatTab::Invasion) player.ResetAllianceInvasionStackCounter();
    else player.ResetAllianceActivityLogStackCounter();
}

void FactionChatPopupController::SwitchTabUI()
{
    const bool isChat = currentChatTab == FactionChatTab::Chat, isInvasion = currentChatTab == FactionChatTab::Invasion;
    const bool isInTeam = FactionInvasionManager_R28::IsInTeam();
    Switch(tabChatParent, isChat);
    Switch(tabChatUIParent, isChat);
    Switch(feudButton, FeudWays::IsOn());
    Switch(healPlaces, isChat);
    Switch(tabLogParent, currentChatTab == FactionChatTab::Log);
    Switch(tabInvasionParent, isInvasion && isInTeam);
    Switch(notJoinInvasionParent, isInvasion && !isInTeam);
    MarkAsRead();
}

// ---- Writing

void FactionChatPopupController::OnClickSend() { m_writer->Submit(); }

void FactionChatPopupController::SendChat(const std::string& text)
{
    if (const Ptr<FactionChatChannel> channel = FactionChatChannel::Find())
        m_writer->Say(*channel, *ChatWriter::MakeEntry(text), AllianceManager::Instance()->PlayerAlliance->ID);
}

// ---- Elsewhere

void FactionChatPopupController::onClickGoToFeud(const std::string& routing) { FeudWays::Enter(routing); }
void FactionChatPopupController::OnClickStore() { UIManager::Instance()->QueuePush(FactionStoreController::templateName); }

// ---- Help

// Who has asked for help before needs no lesson. Others learn it here, whatever has led them to the chat.
void FactionChatPopupController::TeachHelp() const
{
    const Ref<TutorialController>& lessons = TutorialController::Instance();
    if (!lessons || lessons->IsBlockComplete("FactionHeal")) return;
    if (!PlayerInfoScript::Player().HealRequestedSSData.empty()) lessons->CompleteBlock("FactionHeal");
    else if (HealHelp::CountThoseInNeed() > 0 && !TutorialController::IsTeaching()) lessons->AdvanceToState("FactionHeal_TapEmptySlot");
}

void FactionChatPopupController::UpdateWrestlerHelp() { healPlaces->UpdateWrestlerHelp(); }

void FactionChatPopupController::UpdateHelpAllBar()
{
    const int calls = chat->GetOpenCalls().Count(), tokens = HealHelp::CountTokens();
    Write(totalRequestText, ZQXLocalization::Fill("!!R36_HEAL_INJURYCNT", calls));
    Write(tokenCountText, ZQXLocalization::Fill("!!R36_HEAL_TOKENCNT", tokens));
    helpAllButton->SetInteractable(calls > 0 && tokens > 0);
}

void FactionChatPopupController::OnclickHealAll()
{
    PlayTween(helpAllBtnHitEffect);
    HealHelp::HelpAll(chat->GetOpenCalls());
}

void FactionChatPopupController::OnclickHelpAllInfo()
{
    UIToolTipController::Instance()->Show(&tokenCountText->GetObject(),
        {.tailDirection = UIToolTipController::TailDirection::Down, .fixedWidth = 0, .fixedHeight = 0},
        ZQXLocalization::Get("!!R36_HEAL_TOOLTIP"));
}

void FactionChatPopupController::OnShowHelpInfoClick() { UIManager::Instance()->QueuePush("frontEnd_faction_chat_helpinfo"); }

void FactionChatPopupController::OnClickViewInvasionTeam()
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    if (invasions && invasions->rewardNotReceive())
        return Tell("!!R36_CHT_UNCLAIMEDHEADER", "!!R36_CHT_UNCLAIMEDBODY", Bind(this, &FactionChatPopupController::CloseScreen));
    if (const Ref<FactionInvasionTeamManager_R28>& teams = FactionInvasionTeamManager_R28::Instance())
        teams->GetAllTeamInfoRequest(InvasionUpdateTeamInfoAction::OpenTeamInfo);
}
