// OffersData: when an offer runs, and whether the player may see it.
#include "app/assets/HoldCount.h"
#include "app/profile/LKCashContractOffers.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/system/Preferences.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "store/offers/ActiveOfferInfo.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/OfferSectionData.h"
#include "store/purchase/StoreData.h"

static DateTime Now() { return TFUtils::ServerTimeUtc(); }

bool OffersData::IsInSegment(const std::string& offer)
{
    const Ref<SpindleSessionManager> session = SpindleSessionManager::Instance();
    return session && session->SCSUserAttributes && session->SCSUserAttributes->GetSCSOfferIDs().contains(offer);
}

bool OffersData::IsSegmentKnown()
{
    const Ref<SpindleSessionManager> session = SpindleSessionManager::Instance();
    return session && session->SCSUserAttributes && !session->SCSUserAttributes->GetSCSOfferIDs().empty();
}

// ---- The times of one offer

void OffersData::UpdateSchedule()
{
    if (m_schedules.empty()) return;
    const SidebarLinkData::Schedule* running = SidebarLinkData::Schedule::FindRunning(m_schedules);
    const bool hasBegun = !std::exchange(m_wasScheduled, running != nullptr);
    if (!running) return;
    const bool isNew = hasBegun || (m_lastRun && *m_lastRun != running->start); // one run may follow right after the other
    m_lastRun = running->start;
    StartDate = running->start;
    EndDate = running->end;
    if (isNew && running->repeat) stockQuantity = StockMax;
}

bool OffersData::IsWindowOpen() const
{
    if (!m_schedules.empty() && !m_wasScheduled) return false; // it has its weekday, which is another
    const DateTime now = Now();
    return (!StartDate || *StartDate <= now) && (!EndDate || now <= *EndDate);
}

OffersData::OptionalTime OffersData::TimerEnd() const
{
    if (!OfferInteractedDate) return std::nullopt;
    return *OfferInteractedDate + Duration::FromMinutes(DurationInMin);
}
bool OffersData::IsTimerRunning() const { return OfferInteractedDate && Now() <= *TimerEnd(); }

bool OffersData::IsActiveByTimes()
{
    if (!IsWindowOpen()) return MagnetOffer && IsTimerRunning();
    return LimitedTimeOffer() && OfferInteractedDate ? IsTimerRunning() : IsInSegment(ID);
}

bool OffersData::IsActive()
{
    if (IsCashOffer || IsCoinOffer) return true;
    UpdateSchedule();
    return HasStock() && IsActiveByTimes();
}

bool OffersData::IsActive_R37()
{
    if (IsCashOffer || IsCoinOffer) return true;
    UpdateSchedule();
    return IsActiveByTimes();
}

bool OffersData::IsOfferStart(bool updateSchedule)
{
    if (HoldsOthers()) return true;
    if (updateSchedule) UpdateSchedule();
    return StartDate ? *StartDate <= Now() : m_schedules.empty();
}

bool OffersData::IsPersistent()
{
    UpdateSchedule();
    return DurationInMin <= 0 && m_schedules.empty() && !StartDate && !EndDate;
}

bool OffersData::GetStartEndTime(OptionalTime& start, OptionalTime& end)
{
    start = end = std::nullopt;
    UpdateSchedule();
    if (!HasStock()) return false;
    if (IsWindowOpen()) {
        start = StartDate;
        end = EndDate;
        return true;
    }
    if (!MagnetOffer || !IsTimerRunning()) return false;
    start = OfferInteractedDate;
    end = TimerEnd();
    return true;
}

OffersData::OptionalTime OffersData::GetExpirationTime()
{
    if (LimitedTimeOffer() && OfferInteractedDate) return TimerEnd();
    if (EndDate) UpdateSchedule();
    return EndDate;
}

int64_t OffersData::GetTimeLeftInSec()
{
    OptionalTime end = LimitedTimeOffer() ? TimerEnd() : std::nullopt;
    if (!end) {
        UpdateSchedule();
        end = EndDate;
    }
    return end ? int64_t((*end - Now()).TotalSeconds()) : 0;
}

// ---- Whether the player may see it

bool OffersData::IsInSCSOffers() const { return SpindleStartUpScene::IsReady() && IsInSegment(ID); }

bool OffersData::IsSectionActive() const
{
    const Ptr<OfferSectionData> section = OfferSectionID.empty() ? nullptr : OfferSectionDataManager::Instance().GetData(OfferSectionID);
    return section && section->IsActive();
}

bool OffersData::IsFullyActive()
{
    if (MagnetOffer) return IsActive();
    const Ref<SpindleSessionManager> session = SpindleSessionManager::Instance();
    return IsActive() && PlayerInfoScript::Player().ValidCashContractOffers->IsOfferValid(*this) && session && session->SCSUserAttributes &&
           session->SCSUserAttributes->IsOfferActive(ID);
}

bool OffersDataManager::IsOfferActive(const Ptr<OffersData>& offer, const List<std::string>* used, bool ignoreInactive)
{
    if (!offer || (used && used->Contains(offer->ID))) return false;
    if (!offer->hardCurrencyPackageID.empty() && !StoreDataManager::Instance().ContainsKey(offer->hardCurrencyPackageID)) return false;
    if (!PlayerInfoScript::Player().ValidCashContractOffers->IsOfferValid(*offer)) return false;
    return ignoreInactive || (offer->HasStock() && offer->IsActive());
}

static bool IsListed(OffersData& offer)
{
    return OffersDataManager::IsOfferActive(OffersDataManager::Instance().GetData(offer.ID), nullptr, true);
}

bool OffersData::IsActiveInStore(const ActiveOffers* shown)
{
    const bool isAlways = IsCashOffer || IsCoinOffer;
    if (!IsInSCSOffers() || !ShowInStore) return isAlways;
    if (HoldsOthers()) return ParentID.empty() ? IsAnyChildActive(shown) : IsAnyChildStart(shown);
    if (!IsListed(*this)) return isAlways;
    return IsPersistent() ? stockQuantity > 0 : IsActive_R37();
}

// Lists of the server's could lead back to themselves.
static constexpr int kDeepest = 8;
static int s_depth = 0;

template <class O, class B>
bool OffersData::AnyChild(const ActiveOffers* shown, O offerPasses, B bagPasses) const
{
    if (s_depth >= kDeepest) return false;
    const HoldCount deeper(s_depth);
    return OfferList.Any([&](const std::string& id) {
        if (id.empty()) return false;
        if (const Ptr<OffersData> child = OffersDataManager::Instance().GetData(id)) {
            if (child->IsCashOffer || child->IsCoinOffer) return true;
            return IsInSegment(id) && offerPasses(*child);
        }
        const Ptr<ActiveOfferInfo> entry = shown ? shown->Get(id) : nullptr;
        return entry && entry->bagInfo && bagPasses(*entry->bagInfo);
    });
}

bool OffersData::IsAnyChildActive(const ActiveOffers* shown) const
{
    const auto offerPasses = [shown](OffersData& child) {
        if (child.HoldsOthers()) return child.IsAnyChildActive(shown);
        return IsListed(child) && (child.IsPersistent() ? child.HasStock() : child.IsActive_R37());
    };
    return AnyChild(shown, offerPasses, [](const GrabBagInfo& bag) { return bag.timeLeft() >= 0; });
}

bool OffersData::IsAnyChildStart(const ActiveOffers* shown) const
{
    const auto offerPasses = [shown](OffersData& child) {
        if (child.HoldsOthers()) return child.IsAnyChildStart(shown);
        return IsListed(child) && (child.IsPersistent() ? child.HasStock() : child.IsOfferStart(true));
    };
    return AnyChild(shown, offerPasses, [](const GrabBagInfo& bag) { return !bag.data()->StartTime || *bag.data()->StartTime <= Now(); });
}

int64_t OffersData::GetSecondsOnOffer()
{
    if (OneTimeOfferDuration < 1) return GetExpirationTime() ? GetTimeLeftInSec() : 0;
    return Preferences::GetInt("LEAGUE_UP_TIME") + int64_t(OneTimeOfferDuration) * 60 - TFUtils::EpochTime();
}

bool OffersData::ShowsTimer(int64_t secondsLeft)
{
    const int days = MiscParams::Instance().OfferTimerThresholdShow; // -1: always
    return days == -1 || secondsLeft <= int64_t(days) * 86400;
}
