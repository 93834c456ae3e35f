#include "factions/chat/FactionMessageTileController.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/FactionR23Util.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/chat/HealHelp.h"
#include "factions/headquarters/FactionQoLBenefitData.h"
#include "factions/members/AllianceManager.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "social/AllianceHelpChat.h"
#include "social/ChatEntryMenu.h"
#include "social/FactionChannel.h"
#include "social/PlayerFace.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/ProgressBar.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionMessageTileController)
{
    FIELDS(chatObject, systemMessageObject, helpObject, message, timeStamp, systemMessage, helpUserName, helpPortrait, helpProgressBar)
    OPTIONAL_FIELDS(chatButtonsObject, userName, portrait, YesButton, NoButton, helpTimeStamp, helpButtonText, factionTokenCount,
        helpButtonImage, objInfoButton, objQoLIcon)
    BUTTONS(OnTapBubble, OnClickHelp, OnClickInfo, OnclickToolTipQoL, OnClickWrestler, OnClickAccept, OnClickReject)
}

using EType = ChatEntryInfo::EType;

static bool IsFromSystem(EType type)
{
    if (type > EType::FactionFeud_Chat && type <= EType::FactionFeud_Ended) return true;
    return type == EType::System || type == EType::Management || type == EType::MOTD || (EndsJoinRequest(type) && type < EType::Management);
}

static bool IsSaidBySomebody(EType type)
{
    return type != EType::MOTD && type != EType::System && !(type > EType::FactionFeud_Chat && type <= EType::FactionFeud_Ended);
}

void FactionMessageTileController::PopulateImpl()
{
    const EType type = data->chatInfo->Type;
    if (const Ref<Button> line = GetComponent<Button>()) line->SetInteractable(IsSaidBySomebody(type));
    // Whoever says that he needs help without a superstar only talks.
    const auto call = As<AllianceHelpChat>(data->chatInfo);
    const bool isHelp = call && WrestlerDataManager::Instance().GetData(call->WrestlerId), isSystem = !isHelp && IsFromSystem(type);
    Switch(helpObject, isHelp);
    Switch(systemMessageObject, isSystem);
    Switch(chatObject, !isHelp && !isSystem);
    if (isHelp) PopulateHelp();
    else if (isSystem) PopulateMessage();
    else PopulateChat();
}

void FactionMessageTileController::UpdateImpl()
{
    const std::string age = data->chatInfo->GetTimeAgo();
    Write(timeStamp, age);
    Write(helpTimeStamp, age);
    if (IsFromSystem(data->chatInfo->Type)) PopulateMessage(); // which may count down
    Write(factionTokenCount, "1/" + Grouped(PlayerInfoScript::Resources().GetCurrencyAmount("FactionToken")));
}

// ---- What is shown

void FactionMessageTileController::PopulateChat()
{
    constexpr int kShort = 41; // such a text of the player's lies at the right edge
    const ChatEntryInfo& entry = *data->chatInfo;
    message->SetText(Text::Literal(entry.isUser ? entry.Message : entry.GetMessageWithPlayerBlocking()));
    if (entry.isUser) message->SetAlignment(TextLength(entry.Message) < kShort ? TextAnchor::MiddleRight : TextAnchor::MiddleLeft);
    if (userName) userName->SetText(Text::Literal(entry.UserName + data->RoleInBrackets()));
    PlayerFace::Show(portrait, entry.UDID);

    const bool isRequest = entry.Type == EType::Request;
    Switch(chatButtonsObject, isRequest);
    if (!isRequest) return;
    const bool mayDecide = !entry.isUser && FactionChannel::MayAcceptMembers();
    for (const Ref<Button>& button : {YesButton, NoButton})
        if (button) button->SetInteractable(mayDecide);
}

// Good and bad news have colours of their own.
static Color NoticeColor(ChatEntryInfo::PolarityType polarity, const Color& plain)
{
    using enum ChatEntryInfo::PolarityType;
    if (polarity == Neutral) return plain;
    return polarity == Positive ? Color(0.55f, 0.92f, 0.65f, 1) : Color(1, 0.65f, 0.58f, 1);
}

// Of the start and the end of a feud only the moment is said, in seconds since 1970.
void FactionMessageTileController::PopulateMessage()
{
    const EType type = data->chatInfo->Type;
    std::string text = data->chatInfo->GetMessageWithPlayerBlocking();
    int64_t moment = 0;
    if (type == EType::MOTD) text = ZQXLocalization::Get("!!FACTION_MOTD") + ": " + text;
    if ((type == EType::FactionFeud_Starting || type == EType::FactionFeud_Ending) && TryParseNumber(text, moment)) {
        const int64_t left = std::clamp<int64_t>(moment - TFUtils::ServerTimeUtc().ToUnix(), 0, UINT32_MAX);
        text = ZQXLocalization::Fill(type == EType::FactionFeud_Starting ? "!!FF_CHAT_STARTS" : "!!FF_CHAT_ENDS",
            FactionR23Util::BuildSeasonDaysString(uint32_t(left)));
    }
    systemMessage->SetText(Text::Literal(text));
    if (!m_plainColor) m_plainColor = systemMessage->GetColor();
    systemMessage->SetColor(NoticeColor(data->chatInfo->Polarity, *m_plainColor));
}

void FactionMessageTileController::PopulateHelp()
{
    const AllianceHelpChat& call = *As<AllianceHelpChat>(data->chatInfo);
    const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(call.WrestlerId);
    helpUserName->SetText(Text::Literal(ZQXLocalization::Fill("!!FACTION_CHAT_CALL", call.UserName, superstar->Name())));
    SharedSpritesHolder::Instance()->LoadWrestlerPortrait_R33(superstar->PortraitTexture(), helpPortrait);
    helpProgressBar->SetFillAmount(call.ProgressMax > 0 ? float(call.ProgressCurrent) / float(call.ProgressMax) : 0);
    helpProgressBar->SetText(Grouped(call.ProgressCurrent) + "/" + Grouped(call.ProgressMax));
    const bool canHelp = !call.isUser && !call.SelfClicked;
    if (helpButtonImage) helpButtonImage->SetColor(canHelp ? Color(0.25f, 0.75f, 0.44f, 1) : Color(0.42f, 0.48f, 0.6f, 1));
    Write(helpButtonText, ZQXLocalization::Get(canHelp       ? "!!FACTION_CHAT_HELP"
                                               : call.isUser ? "!!FACTION_CHAT_WAITS"
                                                             : "!!FACTION_CHAT_HELPED"));
    if (factionTokenCount) factionTokenCount->GetObject().GetParent()->SetActive(canHelp);
    Switch(objQoLIcon, !FBQOLManager_R55::Instance().GetDataBoostQOlByType(FactionBenefitBoost::FactionHealDiscount).empty());
}

// ---- Presses

void FactionMessageTileController::OnTapBubble()
{
    if (!data || TutorialController::IsTeaching()) return;
    const EType type = data->chatInfo->Type;
    if (!IsSaidBySomebody(type)) return;
    const bool talks = type == EType::Chat;
    ChatEntryMenu::Open(data->chatInfo, GetObject(), {.onlyLooks = !talks, .isApplication = type == EType::Request});
}

void FactionMessageTileController::OnClickInfo()
{
    UIToolTipController::Instance()->Show(objInfoButton, {.tailDirection = UIToolTipController::TailDirection::AutoLeftRight},
        ZQXLocalization::FillTag("!!HELP_REQUEST_MESSAGE_DESC", "<requested_user_name>", data->chatInfo->UserName));
}

void FactionMessageTileController::OnclickToolTipQoL()
{
    FBQOLManager_R55::ShowToolTipQoL(
        objQoLIcon, FBQOLManager_R55::Instance().GetDataBoostQOlByType(FactionBenefitBoost::FactionHealDiscount));
}

void FactionMessageTileController::OnClickHelp()
{
    if (const auto call = data ? As<AllianceHelpChat>(data->chatInfo) : nullptr) HealHelp::Help(call);
}

void FactionMessageTileController::OnClickWrestler()
{
    const auto call = data ? As<AllianceHelpChat>(data->chatInfo) : nullptr;
    const Ptr<WrestlerItem> superstar = call && call->isUser ? PlayerInfoScript::Resources().GetWrestler(call->WrestlerId) : nullptr;
    if (superstar) RosterSuperstarHubController::Open(superstar);
}

void FactionMessageTileController::OnClickAccept()
{
    if (data && !data->chatInfo->isUser) AllianceManager::Instance()->AcceptJoinRequest(data->chatInfo->UDID);
}
void FactionMessageTileController::OnClickReject()
{
    if (data && !data->chatInfo->isUser) AllianceManager::Instance()->RejectJoinRequest(data->chatInfo->UDID);
}
