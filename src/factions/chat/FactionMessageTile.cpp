#include "factions/chat/FactionMessageTile.h"

#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "social/ChatEntryInfo.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FactionMessageTileControllerBase) { OPTIONAL_FIELDS(showTween, removeTween, face) }

// ---- The row

FactionMessageTileData::FactionMessageTileData(const Ptr<ChatEntryInfo>& entry)
    : chatInfo(entry), isNew((TFUtils::ServerTimeUtc() - entry->TimeOfSubmission).TotalSeconds() < IS_NEW_THRESHOLD)
{
    DataPopulateCallback = [](const Ref<ScrollerTileCellView>&, const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& cell) {
        if (const Ref<FactionMessageTileControllerBase> tile = cell->GetComponent<FactionMessageTileControllerBase>())
            tile->Populate(As<FactionMessageTileData>(row));
    };
}

std::string FactionMessageTileData::GetPrefabName() const
{
    using enum ChatEntryInfo::EType;
    switch (chatInfo->Type) {
    case MileStone_RosterSize:
    case MileStone_PVE:
    case MileStone_FC: return "Chat_faction_milestone";
    case TrainerBuilds:
    case TrainerBuilds_v2: return "Chat_faction_trainer_build";
    case ActivityLog_Positive:
    case ActivityLog_Negative:
    case ActivityLog_Default: return "ActivityEntry_r23";
    case ActivityLog_DefaultWithItem: return "activity_log_tile_r47";
    case SBG_ActivityLog: return "SBG_ActivityEntry";
    case Recruitment_Log:
    case Recruitment_Request:
    case Recruitment_RequestAccepted:
    case Recruitment_RequestRejected:
    case Recruitment_RequestRevoked: return "recruitment_log_tile_r47";
    default: return chatInfo->isUser ? "ChatEntryUser" : "ChatEntry_v2";
    }
}

std::string FactionMessageTileData::RoleInBrackets() const
{
    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    const Ptr<AllianceUserData> member = factions ? factions->GetAllianceUserData(chatInfo->UDID) : nullptr;
    return member ? " [" + member->GetRoleName() + "]" : "";
}

// ---- The tile

static Ref<UITweenController> s_showing; // of the line that appears now

void FactionMessageTileControllerBase::Populate(const Ptr<FactionMessageTileData>& row)
{
    data = row;
    if (!data) return;
    if (face) face->SetAlpha(data->isNew && showTween ? 0 : 1);
    PopulateImpl();
    UpdateImpl();
    m_age = 0;
}

void FactionMessageTileControllerBase::OnFrame()
{
    if (!data) return;
    if ((m_age += Clock::UnscaledDelta()) >= 1) {
        UpdateImpl();
        m_age = 0;
    }
    if (!data->isNew || (s_showing && s_showing->AnyTweenPlaying())) return;
    data->isNew = false;
    s_showing = showTween;
    PlayTween(showTween);
}

Routine FactionMessageTileControllerBase::PlayRemoveTween() { return PlayToEnd(removeTween); }
