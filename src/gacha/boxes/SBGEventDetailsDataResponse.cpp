/*
 * Takes in the server's answer about the open social box. Read parses the sections that are
 * present into a copy of the object, and replaces the object only when all went well, so a
 * ValueError on the way changes nothing here. LoadFromDict does the same, and also hands new
 * shared boosts and gifts to the activity tracker and makes a first record of the visit in the
 * profile. Sections that an answer leaves out keep their earlier values.
 */
#include "gacha/boxes/SBGEventDetailsDataResponse.h"

#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "gacha/boxes/SBGActivityTrackerController.h"
#include "gacha/boxes/SBGBoostActive.h"
#include "gacha/boxes/SBGBoostData.h"
#include "gacha/boxes/SBGEventPlayerData.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGSegmentData.h"

bool SBGEventDetailsDataResponse::isNeedCheckBlueprint() const
{
    // With content and progress at version 5 and our table at 4 this is true. With our table at 6
    // it is false, though isSBGUpgrading still holds, since that one asks for three equal
    // versions.
    return blueprintVersion < boxContentVersion || blueprintVersion < progressVersion;
}
bool SBGEventDetailsDataResponse::isSBGUpgrading() const
{
    return boxContentVersion != progressVersion || boxContentVersion != blueprintVersion;
}

void SBGEventDetailsDataResponse::Read(const Value& box)
{
    SBGEventDetailsDataResponse read = *this;
    if (const Value content = TFUtils::TryLoadDict(box, "box_content"); content.IsMap()) read.LoadContent(content, box);
    if (const Value progress = TFUtils::TryLoadDict(box, "box_progress"); progress.IsMap()) read.LoadProgress(progress);
    if (const Value player = TFUtils::TryLoadDict(box, "user_data"); player.IsMap()) read.LoadPlayer(player);

    const Ref<SBGManager>& boxes = SBGManager::Instance();
    const SBGEventDetailsDataResponse& open = *boxes->selectedSBGEvent;
    // A count that the answer lacks is taken from the selected box, not from this object.
    read.activeNumber = box.Contains("active_num") ? TFUtils::LoadInt(box, "active_num", 1) : open.activeNumber;
    read.totalPlayersinBox = box.Contains("box_users_num") ? TFUtils::LoadInt(box, "box_users_num", 1) : open.totalPlayersinBox;
    // The name needs the start time from LoadContent and the segment and box number from
    // LoadPlayer, so it comes after them. Event "7", start 1000, segment "a" and box 2 give
    // "sbg:7:ts:1000:segment:a:box:2".
    read.pubnubChannel = Format(pubnubChannelFormat, boxes->selectedSBGEventID, read.StartTimestamp, read.SegmentID, read.BoxNumber);
    *this = std::move(read);
}

void SBGEventDetailsDataResponse::LoadFromDict(const Value& box)
{
    SBGEventDetailsDataResponse read = *this;
    read.Read(box);
    // The news must be told before the new state is stored: if this object is the selected box,
    // storing first would leave no difference between its old and new boosts.
    TellNews(box, read);
    *this = std::move(read);
    // Only a channel without a record gets one; an existing record keeps its older level and
    // points.
    if (!SBGEventPlayerData::Find(pubnubChannel))
        SBGEventPlayerData{SBGManager::Instance()->selectedSBGEventID, progressID, pubnubChannel, CurrentLevel, CurrentPoint}.Save();
}

void SBGEventDetailsDataResponse::LoadContent(const Value& content, const Value& box)
{
    SbgShortID = TFUtils::LoadString(content, "short_id", "");
    LTCCost = TFUtils::LoadInt(content, "ltc_cost", 0);
    HCCost = TFUtils::LoadInt(content, "hc_cost", 0);
    refreshCount = TFUtils::LoadInt(content, "refresh_count", 0);
    StartTimestamp = TFUtils::LoadUint(content, "start_ts", 0);
    EndTimestamp = TFUtils::LoadUint(content, "end_ts", 0);
    boxContentVersion = TFUtils::LoadInt(content, "version", -1);
    // The answer's list replaces the old one, so an item that it no longer names does not keep a
    // stale amount.
    ItemsAndRemainingAmount.clear();
    for (const Value& item : content["items"].List())
        ItemsAndRemainingAmount.Set(TFUtils::LoadInt(item, "item_index"), TFUtils::LoadInt(item, "amount"));
    if (box.Contains("last_modified")) LastModified = TFUtils::LoadInt(content, "last_modified", 0);
}

void SBGEventDetailsDataResponse::LoadProgress(const Value& progress)
{
    progressVersion = TFUtils::LoadInt(progress, "version", -1);
    CurrentLevel = TFUtils::LoadInt(progress, "level", 0);
    CurrentPoint = TFUtils::LoadInt(progress, "point", 0);
    SharedBoosts = LoadBoosts(progress["shared_boosts"], /*isShared*/ true);
    // These are places in the list that was just replaced, so they would now point at other
    // boosts.
    sharedBoostsOutOfTime.clear();
}

void SBGEventDetailsDataResponse::LoadPlayer(const Value& player)
{
    SegmentID = TFUtils::LoadString(player, "segment_id");
    segmentData = SBGSegmentDataManager::Instance().GetData(SegmentID);
    const Ptr<SBGWeightTableData> table =
        segmentData ? SBGWeightTableDataManager::Instance().GetData(segmentData->GachaWeightTable) : nullptr;
    // The segment leads to its weight table by name. A gap in either step ends here, before the
    // copy can reach the real object.
    if (!table) throw ValueError("the tables lack the segment \"" + SegmentID + "\" of a social box, or what is in it");
    blueprintVersion = table->Version;

    PersonalBoosts = LoadBoosts(player["personal_boosts"], /*isShared*/ false);
    personalBoostsOutOfTime.clear();
    BoxNumber = TFUtils::LoadInt(player, "box_number", 0);
    progressID = TFUtils::LoadString(player, "progress_id", "");
    // Without the field the largest int stands in, so no level is above the last one claimed.
    lastLevelBonusClaimed = TFUtils::LoadInt(player, "last_level_bonus_claimed", std::numeric_limits<int>::max());
    listItemsPulled = TFUtils::TryLoadList<int>(player, "pulled_idxs").value_or(List<int>());
}

void SBGEventDetailsDataResponse::TellNews(const Value& box, const SBGEventDetailsDataResponse& now)
{
    const Ref<SBGActivityTrackerController>& tracker = SBGActivityTrackerController::Instance();
    if (!tracker) return;
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    // Compares the boosts of the selected box with those just read; only the added ones go to the
    // tracker.
    const List<Ptr<SBGBoostActive>> added = boxes->GetSBGSharedBoostDiff(boxes->selectedSBGEvent->SharedBoosts, now.SharedBoosts);
    if (!added.empty()) tracker->AddSharedBoosts(added);
    const Value player = TFUtils::TryLoadDict(box, "user_data");
    const Value gifts = player.IsMap() ? TFUtils::TryLoadList(player, "bonus_just_claimed") : Value();
    if (!gifts.IsList()) return;
    for (const Value& gift : gifts.List()) tracker->AddEarnLTC(gift);
}

List<Ptr<SBGBoostActive>> SBGEventDetailsDataResponse::LoadBoosts(const Value& records, bool isShared)
{
    List<Ptr<SBGBoostActive>> boosts;
    for (const Value& record : records.List()) {
        if (!record.IsMap() || record.size() == 0) continue;
        const std::string id = std::to_string(TFUtils::LoadInt(record, "boost_id"));
        const int64_t start = TFUtils::LoadInt(record, "start_ts");
        // The bulk count wins when the record has both; with neither the count is 0.
        const int pullsUsed = TFUtils::LoadInt(record, record.Contains("bulkpull_used") ? "bulkpull_used" : "pull_used", 0);
        if (const Ptr<SBGBoostData> row = SBGBoostDataManager::Instance().GetData(id))
            boosts.Add(New<SBGBoostActive>(row, start, pullsUsed, TFUtils::LoadInt(record, "bonus_sec", 0),
                isShared ? TFUtils::LoadString(record, "player_name", "") : ""));
        // Shared and personal boosts feed the same list, so an item that two of them unlock is
        // added once. This also runs for a boost that our table does not know.
        for (const int item : TFUtils::TryLoadList<int>(record, "bonus_unlocked_idx").value_or(List<int>()))
            if (!listItemUnlockedByBoost.Contains(item)) listItemUnlockedByBoost.Add(item);
    }
    return boosts;
}
