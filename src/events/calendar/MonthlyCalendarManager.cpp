#include "events/calendar/MonthlyCalendarManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "events/calendar/CalendarRequests.h"
#include "events/calendar/MonthlyCalendarData.h"
#include "events/calendar/MonthlyCalendarInfo.h"
#include "events/calendar/MonthlyCalendarNoticeNode.h"
#include "net/Granted.h"
#include "net/RequestBuilder.h"

DESCRIBE(MonthlyCalendarManager) { SCENE("FrontEndScene"); }

bool MonthlyCalendarManager::HasUnclaimedEntry() const { return currentCalendarInfo && !currentCalendarInfo->claimed; }

void MonthlyCalendarManager::GetMonthlyCalendar(MessageCallback callback)
{
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetMonthlyCalendar(std::move(callback)));
}

// ---- Claims

void MonthlyCalendarManager::ClaimMonthlyCalendarReward(Callback<bool> done)
{
    Claim(&Multiplayer::ClaimMonthlyCalendarReward, Bind(this, [done](MonthlyCalendarManager& self, bool isGranted) {
        if (isGranted && self.currentCalendarInfo) self.currentCalendarInfo->UpdateDataAfterClaimDailyReward();
        done(isGranted);
    }));
}

void MonthlyCalendarManager::ClaimMonthlyCalendarBonus(Callback<bool> done)
{
    const Ptr<MonthlyCalendarBonusData> bonus = currentCalendarInfo ? currentCalendarInfo->GetNextBonus() : nullptr;
    if (!bonus) return done(false);
    Claim(&Multiplayer::ClaimMonthlyCalendarBonus,
        Bind(this, [done, target = bonus->ClaimTarget](MonthlyCalendarManager& self, bool isGranted) {
            if (isGranted) self.currentCalendarInfo->UpdateBonusAfterClaim(target);
            done(isGranted);
        }));
}

void MonthlyCalendarManager::Claim(UnsentRequest (*make)(MessageCallback), Callback<bool> done)
{
    if (std::exchange(m_isClaiming, true)) return;
    const auto answered = [done](MonthlyCalendarManager& self, bool ok, ICMPMessageType type) {
        self.m_isClaiming = false;
        const bool isGranted = ok && ICMultiplayer::CodeOf(type) >= 0;
        done(isGranted);
        if (!isGranted) Multiplayer::GetMonthlyCalendar()->Execute(); // the server may know of a claim that the game does not
    };
    const ICMPMessageType type = make(nullptr)->answer;
    const Ptr<TFServerOp> request =
        make(Bind(this, [answered, type](MonthlyCalendarManager& self, bool ok, const Value&) { answered(self, ok, type); }));
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

// ---- What the server tells

static void OnMonthlyCalendar(MessageCursor data)
{
    const Ref<MonthlyCalendarManager> manager = MonthlyCalendarManager::Instance();
    const Value reply = data.Current();
    if (!manager || !reply.IsMap()) return;
    const Value* today = reply.Find("data");
    const bool isKnown = today && today->IsMap();
    const bool isClaimed = isKnown && TFUtils::LoadBool(*today, "claimed", false);
    if (isKnown)
        manager->currentCalendarInfo = New<MonthlyCalendarInfo>(
            TFUtils::LoadInt(*today, "idx", 0), isClaimed, TFUtils::LoadInt(reply, "bonus", 0), TFUtils::LoadUint(reply, "rt", 0));

    LKPlayerData& player = PlayerInfoScript::Player();
    if (isClaimed) player.RemoveAllNotice(MonthlyCalendarNoticeNode::kType); // of a day that was claimed before the game ended
    else if (!manager->currentCalendarInfo || manager->currentCalendarInfo->resetDayTime != manager->closedUntil)
        MonthlyCalendarNoticeNode::CreateMonthlyCalendarNotice();
    manager->OnCalendarUpdate();
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::GET_MONTHLY_CALENDAR, Granted(OnMonthlyCalendar));
    hub.On(ICMPMessageType::CLAIM_MONTHLY_CALENDAR_REWARD, ICMultiplayer::ReportRefusal);
    hub.On(ICMPMessageType::CLAIM_MONTHLY_CALENDAR_BONUS, ICMultiplayer::ReportRefusal);
});
