#include "events/mail/MailRevealController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/MenuType.h"
#include "app/profile/UserSuspensionManager.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "events/mail/MailClaim.h"
#include "events/mail/MailData.h"
#include "events/mail/MailMessageController_R34.h"
#include "events/mail/MailReports.h"
#include "events/mail/MailRewardController_R34.h"
#include "events/mail/MailRewardRewardItemTileScript.h"
#include "events/mail/MailTexts.h"
#include "net/LKNotification.h"
#include "net/RequestBuilder.h"
#include "pvp/VersusRequests.h"
#include "social/DeepLinkManager.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

using NoticeType = MailManager::NoticeType;
using RewardType = MailRewardRewardItemTileScript::ClaimableRewardType;

DESCRIBE(MailRevealController)
{
    TEMPLATE("Prefabs/frontEnd_mailReveal");
    FIELDS(panel, MessageTitleText, MessageDescText, MessageSenderText, view, MessageImage, BtnDeeplink, BtnDeeplinkText, RewardSection,
        RewardGrid, TemplateRewardItem, PrevButton, NextButton, DeleteButton, ClaimButton, ClaimdText)
    BUTTONS(OnClickBack, OnNext, OnPrev, OnClaim, OnDelete, OnclickDeeplink)
}

static const ScreenFacts s_facts("frontEnd_mailReveal", {.menus = {MenuType::MailboxViewMessage}});

// ---- Coming and going

void MailRevealController::Push(const Ptr<MailData>& mail, ScreenInfo info)
{
    if (!mail) return;
    MailManager::Instance()->CurrentMailContext = mail;
    info.Add("previous_screen_id", std::string("Pop_Profile_Message"));
    info.Add("previous_screen_name", std::string("PopupProfile_TabMessages"));
    info.Add("previous_screen_category", std::string("profile"));
    UIManager::Instance()->QueuePush("frontEnd_mailReveal", New<ScreenInfo>(std::move(info)));
}

void MailRevealController::Open(const Ptr<MailData>& mail, const Ref<MailMessageController_R34>& tab)
{
    Push(mail, {{"mailType", NoticeType::Messages}, {"mailMessageController", tab}});
}
void MailRevealController::Open(const Ptr<MailData>& mail, const Ref<MailRewardController_R34>& tab)
{
    Push(mail, {{"mailType", NoticeType::Rewards}, {"mailRewardController", tab}, {"is_reward_tab", true}});
}
void MailRevealController::OpenFromToast(const Ptr<MailData>& mail)
{
    Push(mail, {{"mailType", NoticeType::Messages}, {"isFromToast", true}});
}

Routine MailRevealController::PushRoutine(Ptr<ScreenInfo> info)
{
    mailType = info ? info->TryGet<NoticeType>("mailType") : NoticeType::Events;
    mailMessageControler = info ? info->TryGet<Ref<MailMessageController_R34>>("mailMessageController") : nullptr;
    mailRewardController = info ? info->TryGet<Ref<MailRewardController_R34>>("mailRewardController") : nullptr;
    isFromToast = info && info->TryGet<bool>("isFromToast");
    closeScreenCallback = nullptr;
    if (isFromToast && SimplePopupController::Instance()) SimplePopupController::Instance()->OnClickClose();
    panel->SetAnchoredPosition({});
    MenuShowFunc();
    const Ptr<MailData> mail = MailManager::Instance()->CurrentMailContext;
    MailReports::Loaded(mail ? mail->Image : "", info);
    co_await UIScreen::PushRoutine(info);
}

void MailRevealController::Back()
{
    MailReports::Tapped("close_button");
    UIScreen::Back();
}

void MailRevealController::StepTo(const Ptr<MailData>& mail, float direction)
{
    if (mail && !m_sliding) m_sliding = StartRoutine(Slide(mail, direction));
}

Routine MailRevealController::Slide(Ptr<MailData> mail, float direction)
{
    constexpr float kOut = 0.12f, kIn = 0.18f;
    const InputLock::Hold lock;
    const float away = GetObject().GetRectTransform().GetSize().x * direction;
    co_await Tween::AnchoredPosition(panel, {-away, 0}, kOut).With(Ease::QuadIn);
    MailManager::Instance()->CurrentMailContext = mail;
    MenuShowFunc();
    panel->SetAnchoredPosition({away, 0});
    co_await Tween::AnchoredPosition(panel, {0, 0}, kIn);
}

void MailRevealController::OnNext()
{
    if (const Ptr<MailData> mail = MailManager::Instance()->CurrentMailContext) StepTo(mail->GetNext(), 1);
}
void MailRevealController::OnPrev()
{
    if (const Ptr<MailData> mail = MailManager::Instance()->CurrentMailContext) StepTo(mail->GetPrev(), -1);
}

// ---- What it shows

void MailRevealController::MenuShowFunc()
{
    const Ptr<MailData> mail = MailManager::Instance()->CurrentMailContext;
    if (!mail) return;
    ReportRead(mail);
    ShowWords(*mail);
    ShowPicture(*mail);
    ShowRewards(*mail);
    SetupButtons(*mail);
}

void MailRevealController::ReportRead(const Ptr<MailData>& mail)
{
    if (mail->IsIn(Mailbox::VersusRewardBox)) Multiplayer::ExecuteWithBlocking(Multiplayer::ReadWeeklyRewards({mail->Id}));
    else MailManager::Instance()->OpenMail(mail);
}

void MailRevealController::ShowWords(const MailData& mail)
{
    const MailTexts::Words words = MailTexts::OfLetter(mail);
    Write(MessageTitleText, words.title);
    Write(MessageDescText, words.body);
    Write(MessageSenderText, MailTexts::SenderOf(mail));
    constexpr float kWidth = 610, kHighest = 460;
    view->SetMinHeight(std::min(MessageDescText->GetPreferredHeight(words.body, MessageDescText->GetFontSize(), kWidth) + 8, kHighest));
    if (MailTexts::IsBan(mail)) UserSuspensionManager::Instance()->AddEventTriggerForUrl(MessageDescText);
    else UserSuspensionManager::Instance()->ClearEventTrigger();
}

// The server names one of the game's pictures; paths that lead elsewhere don't count.
void MailRevealController::ShowPicture(const MailData& mail)
{
    const bool isOwn = !mail.Image.empty() && mail.Image[0] != '/' && mail.Image.find("..") == std::string::npos;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(isOwn ? mail.Image : MailTexts::PictureOf(mail), MessageImage);
}

void MailRevealController::ShowRewards(const MailData& mail)
{
    Empty(RewardGrid);
    const Ptr<LKNotificationGeneralReward> notice = mail.HasReward() ? mail.Rewards() : nullptr;
    const bool shows = notice && notice->rewards && !mail.IsClaimed;
    Switch(RewardSection, shows);
    Switch(ClaimdText, mail.HasReward() && mail.IsClaimed);
    if (!shows) return;
    for (const std::string& reward : *notice->rewards)
        Instantiate(TemplateRewardItem, RewardGrid)
            ->GetComponent<MailRewardRewardItemTileScript>()
            ->Populate(reward, mail.IsIn(Mailbox::FactionReward));
}

void MailRevealController::SetupButtons(const MailData& mail)
{
    const bool isClaimable = mail.IsClaimable() && mail.Rewards();
    const bool hasNeighbours = mail.Mailbox && mail.Mailbox->List.size() > 1 && !isFromToast && mailType != NoticeType::Events;
    const bool hasLink = !mail.Deeplink.empty() && !mail.TextCTA.empty();
    Switch(PrevButton, hasNeighbours);
    Switch(NextButton, hasNeighbours);
    Switch(ClaimButton, isClaimable && mailType != NoticeType::Events);
    Switch(DeleteButton, !isClaimable && mailType == NoticeType::Messages);
    Switch(BtnDeeplink, hasLink);
    if (hasLink) Write(BtnDeeplinkText, ZQXLocalization::Get(mail.TextCTA));
}

// ---- Claiming

int MailRevealController::CountOf(int rewardType) const
{
    int count = 0;
    for (const auto& tile : RewardGrid->GetComponentsBelow<MailRewardRewardItemTileScript>()) count += int(tile->RewardType) == rewardType;
    return count;
}

void MailRevealController::OnClaim()
{
    const Ptr<MailData> mail = MailManager::Instance()->CurrentMailContext;
    if (!mail) return;
    MailReports::Tapped("claim_button", mail->Id);
    const bool isFromRewardTab = bool(mailRewardController);
    if (mail->IsIn(Mailbox::BeltRune) && !isFromRewardTab &&
        !MailClaim::HasRoomFor(CountOf(int(RewardType::Belt)), CountOf(int(RewardType::Rune))))
        return;
    MailClaim::Start(
        {mail}, {.deletes = isFromRewardTab && !mailRewardController->isInMailbox}, Bind(this, &MailRevealController::RewardClaimCallback));
}

// There is nothing more to do with a reward; a message can be read again.
void MailRevealController::RewardClaimCallback(bool isGranted)
{
    if (!isGranted) return;
    if (!mailRewardController) {
        MenuShowFunc();
        return MailClaim::ShowEarned();
    }
    mailRewardController->ForceUpdateMailRewardList();
    closeScreenCallback = &MailClaim::ShowEarned;
    CloseScreen();
}

// ---- Deleting and links

void MailRevealController::OnDelete()
{
    const Ptr<MailData> mail = MailManager::Instance()->CurrentMailContext;
    if (!mail) return;
    MailReports::Tapped("delete_button");
    ThrowAway({mail}, Bind(this, &MailRevealController::MailDeleteCallback));
}

void MailRevealController::MailDeleteCallback(bool success)
{
    if (success) CloseScreen();
}

void MailRevealController::OnclickDeeplink()
{
    const Ptr<MailData> mail = MailManager::Instance()->CurrentMailContext;
    if (!mail) return;
    const std::string link = mail->Deeplink;
    MailReports::Tapped("redirect_button", link);
    if (link.starts_with("larkspur:")) DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link);
    else ShowWebPage(link);
}
