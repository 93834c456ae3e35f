// What the server says of nudges that the player has sent.
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Enum.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/home/FactionNudgeWarningPopupController_R47.h"
#include "factions/home/NudgeType.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "net/Granted.h"
#include "net/LarkspurErrorCode.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

namespace {

enum class Toasts { Shown, Off };

// Each member rests until the time that stands under the kind of nudge. Answers whether anybody does.
bool ReadCountdowns(const Value& members, Map<std::string, uint32_t>& ends, Toasts toasts)
{
    bool isAnyStored = false;
    if (!members.IsList()) return false;
    for (const Value& record : members.List())
        for (int i = 0; i < int(NudgeType::Total); ++i) {
            const NudgeType type = NudgeType(i);
            if (!record.IsMap() || !record.Contains(NameOf(type))) continue;
            const std::string id = TFUtils::LoadString(record, "user_id", "");
            const Ptr<AllianceUserData> member = AllianceManager::Instance()->GetAllianceUserData(id);
            if (!member) continue; // has left
            const uint32_t end = TFUtils::LoadUint(record, NameOf(type), 0);
            member->SetNudgeCountdown(end, type);
            ends.Set(id, std::max(end, ends.Get(id)));
            isAnyStored = true;
            if (toasts == Toasts::Shown && type != NudgeType::mass_nudge_cd)
                Toast("!!R47_FACTION_NUDGE_TOAST", Text::Literal(member->Name));
        }
    return isAnyStored;
}

void TellWhoRests(const Map<std::string, uint32_t>& ends)
{
    std::string names;
    for (const auto& [id, end] : ends)
        names += (names.empty() ? "" : " ; ") + Text::Literal(AllianceManager::Instance()->GetAllianceUserData(id)->Name);
    UIManager::Instance()->QueuePush(FactionNudgeWarningPopupController_R47::templateName,
        New<ScreenInfo>(
            ScreenInfo{{FactionNudgeWarningPopupController_R47::BODY_KEY, ZQXLocalization::Fill("!!R47_NUDGE_COOLDOWN_ERROR", names)}}));
}

constexpr RefusalText kNudgeRefusals[] = {
    {int(LarkspurErrorCode::INVALID_RECEIVERS), "!!ERROR", "!!R47_NUDGE_INVALID_RECEIVERS"},
    {int(LarkspurErrorCode::NO_PERMISSION_TO_SEND_NUDGE), "!!ERROR", "!!R47_NUDGE_PERMISSION_ERROR"},
};

void ProcessHandleSendNudge(ICMPMessageType type, MessageCursor data)
{
    Map<std::string, uint32_t> ends;
    const bool isRefused = IsRefused(type, kNudgeRefusals);
    const bool isResting = isRefused && ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::NUDGE_IS_ON_COOLDOWN);
    const bool isStored = (!isRefused || isResting) && ReadCountdowns(data.Current(), ends, isRefused ? Toasts::Off : Toasts::Shown);
    if (isResting) TellWhoRests(ends);
    ICMultiplayerEvent::ContextualNudgeCallback(!isRefused && isStored, ends);
}

const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::SEND_NUDGE, ProcessHandleSendNudge); });

} // namespace
