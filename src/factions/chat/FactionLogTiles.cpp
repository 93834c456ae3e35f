#include "factions/chat/FactionLogTiles.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/chat/FactionActivityLogChannel.h"
#include "factions/chat/FactionRecruitmentLogChannel_R47.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "social/ChatEntryMenu.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionLogTile)
{
    FIELDS(tmpMessage, timeStamp, avatar, bubble)
    OPTIONAL_FIELDS(recruitWhiteBG, recruitRedBG, recruitYellowBG)
}
DESCRIBE(ActivityLogEntryTileController_R47) { FIELDS(playerLogBG, logEvolvedIcon, logDemotedIcon, logPromotedIcon) }
DESCRIBE(RecruitmentLogEntryTileController_R47)
{
    FIELDS(buttonGroup, pinIcon, acceptBtn, rejectBtn, recruitLeftIcon, recruitJoinedIcon, recruitRequestedIcon, recruitAcceptedIcon,
        recruitRejectedIcon)
    BUTTONS(OnTapBubble, OnClickAccept, OnClickReject)
}
DESCRIBE(ActivityLogEntryTileController) {}

void FactionLogTile::PopulateImpl()
{
    tmpMessage->SetText(Text::Literal(data->chatInfo->Message));
    ZQXResourceManager::RemoveOdlLoadingIcon(avatar);
    avatar->SetSprite(nullptr);
    avatar->SetComponentEnabled(true);
    ShowEntry(*data->chatInfo);
}

void FactionLogTile::UpdateImpl() { Write(timeStamp, data->chatInfo->GetTimeAgo()); }

// ---- What has happened

void ActivityLogEntryTileController_R47::ShowEntry(const ChatEntryInfo& entry)
{
    using enum ActivityLogDataType;
    const auto* line = dynamic_cast<const ActivityEntryInfo*>(&entry);
    if (!line) return;
    bubble->SetSprite(line->isUser ? playerLogBG : recruitWhiteBG);
    if (line->isUser) bubble->GetObject().SetAsFirstSibling(); // the player's own lines stand at the right
    else bubble->GetObject().SetAsLastSibling();
    ZQXResourceManager::StopLoadResourceCoroutine(std::exchange(m_portraitLoad, 0)); // of the line that stood here before
    ZQXResourceManager::RemoveOdlLoadingIcon(avatar);
    avatar->SetComponentEnabled(true);
    switch (line->activityType) {
    case MemberIsPromoted: return avatar->SetSprite(logPromotedIcon);
    case MemberIsDemoted: return avatar->SetSprite(logDemotedIcon);
    case MEMBER_SS_EVOLVE: return avatar->SetSprite(logEvolvedIcon);
    case MEMBER_SS_LOOT_PULL: m_portraitLoad = ZQXResourceManager::LoadOnDemandLooseTextureToImage(line->sprSSID, avatar); return;
    default: return avatar->SetSprite(AllianceLogoDataManager::GetSelfSprite());
    }
}

void ActivityLogEntryTileController::ShowEntry(const ChatEntryInfo& entry)
{
    if (const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(entry.UserName))
        SharedSpritesHolder::Instance()->LoadWrestlerPortrait_R33(superstar->PortraitTexture(), avatar);
}

// ---- Who comes and goes

void RecruitmentLogEntryTileController_R47::ShowEntry(const ChatEntryInfo& entry)
{
    using enum RecruitmentLogDataType;
    const auto* line = dynamic_cast<const RecruitmentLogEntryInfo*>(&entry);
    const bool isRequest = line && line->recruitmentType == MEMBER_REQUEST_TO_JOIN;
    Switch(buttonGroup, isRequest);
    Switch(pinIcon, isRequest);
    if (!line) return;
    const struct {
        RecruitmentLogDataType type;
        const Ptr<Sprite>&bubble, &icon;
    } looks[] = {
        {MEMBER_JOIN, recruitWhiteBG, recruitJoinedIcon},
        {MEMBER_LEAVE, recruitRedBG, recruitLeftIcon},
        {MEMBER_KICKED, recruitRedBG, recruitLeftIcon},
        {MEMBER_ACCEPT, recruitWhiteBG, recruitAcceptedIcon},
        {MEMBER_REJECT, recruitRedBG, recruitRejectedIcon},
        {MEMBER_REQUEST_TO_JOIN, recruitYellowBG, recruitRequestedIcon},
    };
    for (const auto& look : looks) {
        if (look.type != line->recruitmentType) continue;
        bubble->SetSprite(look.bubble);
        avatar->SetSprite(look.icon);
    }
    const bool mayDecide = isRequest && !entry.isUser && FactionChannel::MayAcceptMembers();
    acceptBtn->SetInteractable(mayDecide);
    rejectBtn->SetInteractable(mayDecide);
}

void RecruitmentLogEntryTileController_R47::OnTapBubble()
{
    if (data && !TutorialController::IsTeaching())
        ChatEntryMenu::Open(data->chatInfo, GetObject(), {.onlyLooks = true, .isApplication = IsJoinRequest(data->chatInfo->Type)});
}
void RecruitmentLogEntryTileController_R47::OnClickAccept() { AllianceManager::Instance()->AcceptJoinRequest(data->chatInfo->UDID); }
void RecruitmentLogEntryTileController_R47::OnClickReject() { AllianceManager::Instance()->RejectJoinRequest(data->chatInfo->UDID); }
