#include "gacha/boxes/SBGDataResponse.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "engine/system/Preferences.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "gacha/boxes/SBGManager.h"
#include "social/PubNubManager.h"

static bool IsInNamedFaction() { return AllianceManager::IsInFaction() && !AllianceManager::Instance()->PlayerAlliance->Name.empty(); }

void SBGDataResponse::LoadFromDict(const Value& record)
{
    ID = TFUtils::LoadString(record, "event_id", "");
    StartTimestamp = TFUtils::LoadUint(record, "start_ts", 0);
    EndTimestamp = TFUtils::LoadUint(record, "end_ts", 0);
    claimSBGLevelUpReward = TFUtils::LoadUint(record, "levelup_bonus_count", 0);
    sbgEventData = SBGEventDataManager::Instance().GetData(ID);
    if (!sbgEventData || !IsActive()) return;

    const bool isOfFactions = sbgEventData->SBGType == SBGType::FvF_SBG;
    if (record.Contains("ltc_cost")) {
        hcCost = TFUtils::LoadInt(record, "hc_cost", 0);
        ltcCost = TFUtils::LoadInt(record, "ltc_cost", 0);
        sbgLevel = TFUtils::LoadInt(record, "sbg_level", 1);
        if (isOfFactions) PopulateDataForFactionSBG(TFUtils::LoadString(record, "log_channel", ""));
    } else if (!isOfFactions || IsInNamedFaction()) SBGManager::Instance()->AddEventForGetDetails(Self(this));
}

void SBGDataResponse::LoadDetailFromDict(const Value& box)
{
    if (const Value content = TFUtils::TryLoadDict(box, "box_content"); content.IsMap()) {
        ltcCost = TFUtils::LoadInt(content, "ltc_cost", 0);
        hcCost = TFUtils::LoadInt(content, "hc_cost", 0);
        StartTimestamp = TFUtils::LoadUint(content, "start_ts", StartTimestamp);
    }
    if (const Value progress = TFUtils::TryLoadDict(box, "box_progress"); progress.IsMap())
        sbgLevel = TFUtils::LoadInt(progress, "level", 1);

    const Value player = TFUtils::TryLoadDict(box, "user_data");
    if (!player.IsMap() || !sbgEventData || sbgEventData->SBGType != SBGType::FvF_SBG) return;
    PopulateDataForFactionSBG(Format(SBGEventDetailsDataResponse::pubnubChannelFormat, ID, StartTimestamp,
                                  TFUtils::LoadString(player, "segment_id"), TFUtils::LoadInt(player, "box_number", 0)) +
                              ":log");
}

void SBGDataResponse::PopulateDataForFactionSBG(const std::string& channel)
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    if (!boxes) return;
    pubnubChannel = channel;
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges && boxes->GetLocalSBGLevel(ID) < sbgLevel) {
        badges->SetBadgeState(BadgeGroup::Gacha, BadgingSystemManager_R48::GetGachaKey(ID, GachaBadgeType::SBGLevelUp), true);
        badges->SetBadgeState(BadgeGroup::Gacha, "Loot", true);
    }
    const Ref<PubNubManager>& service = PubNubManager::Instance();
    if (service && !channel.empty()) service->Subscribe(channel, Bind(boxes.get(), &SBGManager::ProcessSBGLevelUp));
    boxes->sbgLevelLocalDict.Set(ID, sbgLevel);
}

// ---- Times

bool SBGDataResponse::IsActive() const
{
    const uint32_t now = TFUtils::EpochTimeUint();
    return StartTimestamp < now && now < EndTimestamp;
}

static std::string VisitKey(const std::string& id) { return "SBG_Event_Last_Visit_" + id; }

bool SBGDataResponse::isNew() const
{
    return !Preferences::Has(VisitKey(ID)) || Preferences::GetInt(VisitKey(ID)) < int64_t(StartTimestamp);
}
void SBGDataResponse::SaveLastVisit() const { Preferences::SetInt(VisitKey(ID), TFUtils::EpochTime()); }

std::string SBGDataResponse::RemainTimeString() const
{
    const uint32_t now = TFUtils::EpochTimeUint();
    return FactionR23Util::BuildSeasonDaysString(EndTimestamp > now ? EndTimestamp - now : 0);
}
