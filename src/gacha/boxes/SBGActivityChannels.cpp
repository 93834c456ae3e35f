#include "gacha/boxes/SBGActivityChannels.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "gacha/boxes/SBGManager.h"
#include "items/InventoryItem.h"

static constexpr int kActivity = 15002; // the command of such messages

bool SBGActivityEntryInfo::Equals(const ChatEntryInfo& other) const
{
    const auto* entry = dynamic_cast<const SBGActivityEntryInfo*>(&other);
    return entry && UDID == entry->UDID && UserName == entry->UserName && Message == entry->Message && itemIndex == entry->itemIndex &&
           TimeOfSubmission == entry->TimeOfSubmission && TimestampSubmissionMS == entry->TimestampSubmissionMS;
}

// ---- The log

int SBGActivityLogChannel::initialMessageCount() const { return MiscParams::Instance().PubnubFactionChannelInitialPull; }
int SBGActivityLogChannel::loadMoreMessageCount() const { return MiscParams::Instance().PubnubFactionChannelSubsequentPull; }

static std::string TellLevel(const Value& data, SBGType kind)
{
    const std::string type = ZQXLocalization::Get("!!R32_SBG_ONBOARDING_PAGE_1_TYPE_" + std::to_string(int(kind)) + "_TITLE");
    const int level = TFUtils::LoadInt(data, "level", 0);
    const std::string pattern = ZQXLocalization::Get("!!SBG_NOTI_BOX_LEVEL_UP");
    std::string text;
    return TryFormat(text, pattern, type, level) ? text : pattern + "/" + std::to_string(level) + "/" + type;
}

Ptr<ChatEntryInfo> SBGActivityLogChannel::ProcessDeserializedMessage(const Value& message)
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    if (!boxes || !message.IsMap() || TFUtils::LoadInt(message, "command", 0) != kActivity) return nullptr;
    const Value data = TFUtils::TryLoadDict(message, "data");
    if (!data.IsMap()) return nullptr;
    const auto type = SBGActivityLogDataType(TFUtils::LoadInt(data, "activity_type", -1));
    if (!IsDefined(type)) return nullptr;

    constexpr int64_t kMilliseconds = 1000;
    const auto entry = New<SBGActivityEntryInfo>();
    entry->TimestampSubmissionMS = TFUtils::LoadLong(message, "time", 0) * kMilliseconds;
    entry->TimeOfSubmission = TFUtils::EpochTimeMillisToUTC(entry->TimestampSubmissionMS);
    entry->timeToken = TFUtils::LoadLong(message, "timetoken", 0);
    entry->Type = ChatEntryInfo::EType::SBG_ActivityLog;
    entry->activityType = type;

    if (type == SBGActivityLogDataType::SBGLevelUp) {
        const Ptr<SBGEventData> event = boxes->GetSelectedEventData();
        const bool isOwn = TFUtils::LoadString(data, "progress_id", "") == boxes->selectedSBGEvent->progressID;
        if (!event || (!isOwn && event->SBGType == SBGType::Personal_SBG)) return nullptr;
        entry->Message = TellLevel(data, event->SBGType);
        entry->UserName = "system";
        return entry;
    }
    const SBGWeightTableData& table = *boxes->selectedWeightTable;
    entry->UserName = TFUtils::LoadString(data, "player_name", "");
    entry->itemIndex = TFUtils::LoadInt(data, "item_idx", -1);
    const bool isKnown = table.Has(entry->itemIndex);
    entry->item = New<InventoryItem>(isKnown ? table.ItemsID[size_t(entry->itemIndex)] : TFUtils::LoadString(data, "item_id", ""));
    return entry;
}

// ---- The tracker

Ptr<ChatEntryInfo> SBGActivityTrackerChannel::ProcessDeserializedMessage(const Value& message)
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    const Value data = message.IsMap() ? TFUtils::TryLoadDict(message, "data") : Value();
    if (!boxes || !data.IsMap() || data.size() == 0) return nullptr;
    const std::string player = TFUtils::LoadString(data, "player_name", "");
    const SBGWeightTableData& table = *boxes->selectedWeightTable;
    List<int> toTell;
    for (const int item : TFUtils::LoadList<int>(data, "item_idxs")) {
        if (!table.Has(item)) continue;
        if (table.ShowInActivityTracker[size_t(item)] == 1) {
            List<std::string>& players = boxes->itemShowInTracker.Make(item);
            if (!players.Contains(player)) players.Add(player);
        }
        if (table.ShowInLogAndToast[size_t(item)] == 1) toTell.Add(item);
    }
    table.SortByValue(toTell);
    if (!toTell.empty() && !SBGManager::IsPlayer(player)) boxes->FireShowItemInToast(toTell[0], player);
    return nullptr;
}
