// LKPlayerData: rank, experience and daily rewards.
#include "app/profile/LKPlayerData.h"

#include "app/home/R34TopMenuManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "app/profile/PlayerRequests.h"
#include "app/profile/RankupRewardNoticeNode.h"
#include "app/profile/SCSManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "campaign/PlayerRankRewardsData.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "events/calendar/GameNoticeManager.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "superstars/rows/XPTableData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"

static constexpr int kNoCap = -1;

// ---- Rank

void LKPlayerData::SetRankXP(int64_t xp)
{
    m_rankXP = xp;
    RefreshRankXpData();
}
void LKPlayerData::RefreshRankXpData() { m_rankLevel = RankXPTable ? RankXPTable->GetLevelData(m_rankXP, kNoCap) : nullptr; }
const Ptr<XPLevelData>& LKPlayerData::RankXpLevelData()
{
    if (!m_rankLevel) RefreshRankXpData();
    return m_rankLevel;
}
Ptr<XPLevelData> LKPlayerData::RankXpLevelDataAt(int64_t xp) const { return RankXPTable ? RankXPTable->GetLevelData(xp, kNoCap) : nullptr; }
int LKPlayerData::GetPlayerRankFromXp(int64_t xp) const { return RankXPTable ? RankXPTable->GetCurrentLevel(xp, kNoCap) : 1; }
int64_t LKPlayerData::GetXpToReachRank(int rank) const { return RankXPTable ? RankXPTable->GetXpToReachLevel(rank) : -1; }
int LKPlayerData::GetPlayerRank() { return RankXpLevelData() ? m_rankLevel->mCurrentLevel : 1; }

void LKPlayerData::SetPlayerRankXP(int64_t xp, const Ptr<LKAnalyticsTransaction>& transaction)
{
    const int64_t gained = xp - m_rankXP;
    if (!gained) return;
    if (const Ref<R34TopMenuManager>& bar = R34TopMenuManager::Instance()) bar->ShowXPAnimation(gained);
    AddPlayerRankXP(gained, transaction);
}
void LKPlayerData::AddPlayerRankXP(int64_t xp, const Ptr<LKAnalyticsTransaction>& transaction)
{
    if (!xp) return;
    SetRankXP(m_rankXP + xp);
    LKAnalyticsManager::TrackCurrencyTransaction("PlayerRankXP", xp, m_rankXP, transaction);
}

bool LKPlayerData::CheckForLevelUpFromXp(int64_t xpAdded, bool immediatePresentation)
{
    return xpAdded >= 1 && CheckForLevelUp(GetPlayerRankFromXp(m_rankXP - xpAdded), GetPlayerRank(), immediatePresentation);
}

bool LKPlayerData::CheckForLevelUp(int before, int now, bool immediatePresentation)
{
    for (int rank = before + 1; rank <= now; ++rank) {
        LKAnalyticsManager::TrackPlayerLevelup(rank, GetTimeSinceLastLevelup());
        SCSManager::UpdateSCSData();
        SetTimeForLevelUp();
        RankupRewardNoticeNode::CreateRankupRewardNotice(rank, 0.5f);
        // Several at once: the first is shown, the others wait for the home.
        if (rank == before + 1 && immediatePresentation && SceneFlowManager::InBattleScene() &&
            PlayerRankRewardsDataManager::Instance().GetRewardData(rank))
            GameNoticeManager::Instance()->ShowPlayerRankUpPopup();
    }
    if (now > before) PlayerInfoScript::Instance()->SaveLK(); // whoever has not seen it when his battery is empty does so at home
    return now > before;
}

// ---- Gifts of the day

int64_t LKPlayerData::GetDailyGachaTokenAvailableTime() const
{
    const int64_t next = int64_t(DailyGachaLastReceivedTime) + int64_t(MiscParams::Instance().DailyGachaRespawnMin) * 60;
    return std::max<int64_t>(0, next - TFUtils::EpochTimeUint());
}
bool LKPlayerData::CheckDailyGachaTokenAvailability() const
{
    return TutorialController::IsFTUEComplete() && !GetDailyGachaTokenAvailableTime();
}
void LKPlayerData::ClaimDailyGachaToken()
{
    if (CheckDailyGachaTokenAvailability()) Multiplayer::ExecuteWithBlocking(Multiplayer::GetDailyGachaToken());
}
void LKPlayerData::ResetDailyGachaRespawnTime()
{
    DailyGachaLastReceivedTime = TFUtils::EpochTimeUint();
    PlayerInfoScript::Instance()->SaveLK();
}

DateTime LKPlayerData::GetNextDailyRewardResetTime() const
{
    List<int> time = MiscParams::Instance().DailyRewardResetTime; // hour, minute, second
    if (time.size() != 3) time = {23, 59, 59};
    return TFUtils::ServerTimeUtc().Date() + Duration::FromSeconds(time[0] * 3600 + time[1] * 60 + time[2]);
}
int64_t LKPlayerData::GetDailyBagTokenAvailableTime() const
{
    const DateTime now = TFUtils::ServerTimeUtc();
    if (DateTime::FromUnix(DailyBagLastReceivedTime).Date() != now.Date()) return 0;
    return GetNextDailyRewardResetTime().ToUnix() - now.ToUnix();
}
bool LKPlayerData::CheckDailyBagTokenAvailability() const
{
    return NewbieModularFTUEController::IsModularFTUECompleted() && !GetDailyBagTokenAvailableTime();
}
void LKPlayerData::ClaimDailyBagToken(Callback<bool, const Value&> callback)
{
    if (CheckDailyBagTokenAvailability()) Multiplayer::ExecuteWithBlocking(Multiplayer::GetDailyBagToken(std::move(callback)));
}
void LKPlayerData::ResetDailyBagRespawnTime()
{
    DailyBagLastReceivedTime = TFUtils::EpochTimeUint();
    PlayerInfoScript::Instance()->SaveLK();
}

// ---- Advertisements: their day begins when the first one is watched

static void UpdateOffers()
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    if (session && session->SCSUserAttributes) session->SCSUserAttributes->UpdateOffers();
}

void LKPlayerData::CheckResetAdvertCountToday()
{
    const bool hasCount = AdvertCountToday > 0, hasEnd = AdvertCountTodayEnd > 0; // one without the other is left over
    if (hasCount != hasEnd || (hasEnd && TFUtils::EpochTimeUint() >= AdvertCountTodayEnd)) {
        AdvertCountToday = 0;
        AdvertCountTodayEnd = 0;
    }
}
void LKPlayerData::TrackAdWatch()
{
    if (!AdvertCountToday || AdvertCountTodayEnd < 1) AdvertCountTodayEnd = int64_t(TFUtils::EpochTimeUint()) + 86400;
    ++AdvertCountToday;
    ++AdvertCountLifetime;
    SCSManager::SetSCSAttributes(ValueMap{{"lp.ads_watched", AdvertCountLifetime}});
    SCSManager::UpdateSCSData();
    UpdateOffers();
}
void LKPlayerData::TrackAdNoFillSeen()
{
    AdvertNoFillSeenTime = TFUtils::EpochTimeUint();
    UpdateOffers();
}
