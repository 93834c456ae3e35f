// ICMultiplayer: the server's notifications, fetched and acknowledged.
#include "engine/core/Sort.h"
#include "net/ICMultiplayer.h"
#include "net/LKNotification.h"
#include "pvp/VersusRequests.h"

#include <algorithm>

using Category = LKNotification::LKNotifyCategory;
using NotifyType = LKNotification::NotifyType;

UnsentRequest ICMultiplayer::RetrieveNotifications(MessageCallback callback) const
{
    return Multiplayer::GetNotifications(notifyLastTimestamp, broadcastLastTimestamp, std::move(callback));
}

Ptr<LKNotification> ICMultiplayer::CreateNotification(const Value& notifyRaw) { return LKNotification::Create(notifyRaw); }

// Of the league changes only the last one of the newest reply stays.
void ICMultiplayer::ProcessGetNotifications(ICMPMessageType type, MessageCursor data)
{
    if (CodeOf(type) < 0) return;
    const Value reply = data.Current();
    const uint64_t now = reply["ts"].To<uint64_t>();
    notifyLastTimestamp = std::max(notifyLastTimestamp, now);
    broadcastLastTimestamp = std::max(broadcastLastTimestamp, now);

    List<Ptr<LKNotification>> added;
    List<std::string> toAcknowledge;
    for (const char* source : {"user_notifies", "broadcasts"})
        if (const Value* entries = reply.Find(source); entries && entries->IsList()) AddNotifications(*entries, added, toAcknowledge);
    if (added.empty()) return;

    Ptr<LKNotification> change;
    const auto isChange = [](const Ptr<LKNotification>& record) { return record->notifyType == NotifyType::LeagueChange; };
    for (const Ptr<LKNotification>& record : added)
        if (isChange(record) && (!change || record->ts > change->ts)) change = record;
    std::erase_if(added, isChange);
    if (change) added.Add(change);
    StableSort(added, [](const Ptr<LKNotification>& a, const Ptr<LKNotification>& b) { return a->ts < b->ts; });

    std::erase_if(m_notifications, isChange);
    for (const Ptr<LKNotification>& record : added) m_notifications.Add(record);
    AcknowledgeSoon(toAcknowledge);
}

void ICMultiplayer::AddNotifications(const Value& entries, List<Ptr<LKNotification>>& added, List<std::string>& toAcknowledge)
{
    for (const Value& entry : entries.List()) {
        const Ptr<LKNotification> record = CreateNotification(entry);
        if (!record) continue;
        if (record->notifyType != NotifyType::GeneralReward) added.Add(record); // those are only acknowledged
        if (record->notifyCategory() == Category::UserNotificationAutoAck) toAcknowledge.Add(record->id);
    }
}

void ICMultiplayer::ExecuteAcknowledgeNotification(const std::string& notifyId)
{
    for (size_t i = 0; i < m_notifications.size(); i++)
        if (m_notifications[i]->id == notifyId) return ExecuteAcknowledgeNotification(int(i));
}

void ICMultiplayer::ExecuteAcknowledgeNotification(int notifyItemIdx)
{
    if (notifyItemIdx < 0 || notifyItemIdx >= int(m_notifications.size())) return;
    const Ptr<LKNotification> seen = m_notifications[notifyItemIdx];
    m_notifications.RemoveAt(notifyItemIdx);
    if (seen->notifyCategory() == Category::UserNotificationManualAck) AcknowledgeSoon({seen->id});
}

// What gathers within a frame goes out in one request.
void ICMultiplayer::AcknowledgeSoon(const List<std::string>& ids)
{
    if (ids.empty()) return;
    for (const std::string& id : ids) pendingAckNotifyIds.Add(id);
    if (!m_acknowledging) m_acknowledging = StartRoutine(SendAcknowledgements());
}

Routine ICMultiplayer::SendAcknowledgements()
{
    co_await NextFrame();
    Multiplayer::AcknowledgeNotifications(std::exchange(pendingAckNotifyIds, {}))->Execute();
}
