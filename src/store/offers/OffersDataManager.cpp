#include "store/offers/OffersDataManager.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "core/ZQXUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Sort.h"
#include "engine/system/Preferences.h"
#include "events/league/PlayerLeagueData.h"
#include "gacha/GrabBagData.h"
#include "store/offers/OfferSectionData.h"
#include "store/screen/StoreLoader.h"
#include "store/screen/StoreMain.h"
#include "store/StoreRequests.h"
#include "tutorial/TutorialController.h"

PLAIN_TABLE(OffersDataManager, "db_Offers.json", TableFormat::OldJson)

static constexpr const char* kLastCheck = "check_offer_last_time"; // a preference

// Reports that wait in the store for being sent know more than the server did.
static void TakeOverPendingReports(OffersData& offer)
{
    const Ref<StoreLoader> store = StoreLoader::Instance();
    List<std::string>* const seen = store ? store->newOffersIDSeen() : nullptr;
    if (!seen) return;
    if (seen->Contains(offer.ID)) {
        if (offer.OfferInteractedDate) offer.SetPlayerSeen(true);
        else if (!offer.IsNested) seen->Remove(offer.ID);
    }
    List<std::string>& clicked = *store->newOffersIDClicked();
    const int place = clicked.IndexOf(offer.ID);
    if (place < 0) return;
    if (offer.OfferInteractedDate || offer.IsNested) {
        offer.NewOffer = false;
        return;
    }
    clicked.RemoveAt(place);
    if (List<bool>& flags = *store->newOffersIDClickedBool(); place < flags.Count()) flags.RemoveAt(place);
}

void OffersDataManager::SetOffers(const Value& offers)
{
    isCheckedOffer = false;
    OfferSectionDataManager& sections = OfferSectionDataManager::Instance();
    sections.ResetOffersData();
    Clear();
    if (offers.IsList())
        for (const Value& offer : offers.List()) Guarded("an offer of the server's", [&] { ReadRecord(Record(offer)); });
    for (const Ptr<OffersData>& offer : GetDatabase()) {
        TakeOverPendingReports(*offer);
        if (!offer->OfferSectionID.empty() && GetData(offer->ID) == offer) sections.UpdateOfferForSection(offer);
    }
    ZQXUtils::ClearMem();
    CheckOffers();
}

// ---- The check

// One walk over all offers.
class OfferCheck {
public:
    OfferCheck(OffersDataManager& table, const Ref<BadgingSystemManager_R48>& badges)
        : m_table(table),
          m_badges(badges),
          m_lastTime(Preferences::GetInt(kLastCheck)),
          m_hasNew(badges->GetStoreNewOfferState()),
          m_hasNewFree(badges->GetStoreNewFreeOfferState())
    {
    }

    void Look(const Ptr<OffersData>& offer)
    {
        const bool isAlways = offer->IsCashOffer || offer->IsCoinOffer, isInSegment = OffersData::IsInSegment(offer->ID);
        const bool isCurrent = offer->IsNested ? isInSegment : isAlways || offer->IsCombo() || offer->IsActive();
        if (offer->ParentID.empty() && offer->IsSectionActive() && offer->IsActiveInStore()) LookForNews(offer);
        if (offer->IsCombo()) return;
        if ((isAlways || isInSegment) && !offer->IsNested && isCurrent && !offer->OfferInteractedDate) started.Add(offer->ID);
        if (!isCurrent && !isInSegment && (offer->OfferInteractedDate || offer->PlayerSeen())) ended.Add(offer->ID);
    }
    void Store() const
    {
        m_badges->SetStoreNewOfferState(m_hasNew);
        m_badges->SetStoreNewFreeOfferState(m_hasNewFree);
        m_badges->DispatchStoreBadgeChangedEvent(0);
        Preferences::SetInt(kLastCheck, TFUtils::EpochTime());
    }

    List<std::string> started, ended;

private:
    static constexpr int kDeepest = 8; // lists of the server's could lead back to themselves

    void LookForNews(const Ptr<OffersData>& offer)
    {
        if (offer->IsNested) LookAtNested(*offer, 0);
        else if (offer->IsCombo()) LookAtChildren(*offer, 0);
        else if (OffersDataManager::IsOfferActive(offer, nullptr, true)) LookAtSingle(*offer);
    }
    void LookAtSingle(OffersData& offer)
    {
        m_table.UpdateOfferSeen(offer, offer.PlayerSeen());
        NoteStart(offer);
        NoteRestock(offer);
    }
    void LookAtNested(OffersData& offer, int depth)
    {
        const bool haveAllStarted = HaveAllStarted(offer, depth);
        m_hasNew |= !haveAllStarted;
        if (offer.PlayerSeen()) offer.SetPlayerSeen(haveAllStarted);
        if (!offer.PlayerSeen()) m_table.UpdateOfferSeen(offer, false);
        NoteStart(offer);
        NoteRestock(offer);
    }
    void LookAtChildren(const OffersData& combo, int depth)
    {
        if (depth > kDeepest || (depth > 0 && !combo.IsAnyChildStart())) return;
        for (const std::string& id : combo.OfferList) {
            const Ptr<OffersData> child = m_table.GetData(id);
            if (!child) continue;
            if (child->IsCashOffer || child->IsCoinOffer) LookAtSingle(*child);
            else if (!OffersData::IsInSegment(id)) continue;
            else if (child->IsNested) LookAtNested(*child, depth + 1);
            else if (OffersDataManager::IsOfferActive(child, nullptr, true) && child->IsOfferStart(true)) LookAtSingle(*child);
        }
    }
    // Up to the first child that has not.
    bool HaveAllStarted(const OffersData& offer, int depth)
    {
        if (!offer.HoldsOthers() || offer.OfferList.empty() || depth > kDeepest) return true;
        if (depth > 0 && !offer.IsAnyChildStart()) return true;
        return !offer.OfferList.Any([&](const std::string& id) {
            const Ptr<OffersData> child = m_table.GetData(id);
            if (!child) return false;
            const bool isAlways = child->IsCashOffer || child->IsCoinOffer;
            if (!isAlways) {
                if (!OffersData::IsInSegment(id)) return false;
                if (child->HoldsOthers()) return !HaveAllStarted(*child, depth + 1);
                if (!OffersDataManager::IsOfferActive(child, nullptr, true) || !child->IsOfferStart(true)) return false;
            }
            NoteRestock(*child);
            return !child->IsOfferInteracted();
        });
    }

    void Note(const OffersData& offer)
    {
        m_hasNew = true;
        m_hasNewFree |= !offer.HoldsOthers() && offer.IsFreeOffer();
    }
    void NoteStart(const OffersData& offer)
    {
        if (offer.IsCombo()) return;
        if (!offer.IsNested && offer.OneTimeOfferDuration == 0) {
            if (!offer.IsOfferInteracted()) Note(offer);
        } else if (m_badges->GetStoreOfferOneTimeStartedState(offer.ID)) { // true until it has started
            m_badges->SetStoreOfferOneTimeStartedState(offer.ID, false);
            Note(offer);
        }
    }
    void NoteRestock(const OffersData& offer)
    {
        if (m_lastTime >= offer.lastResetStockTime || offer.PlayerSeen()) return;
        Note(offer);
        const Ptr<OffersData> parent = offer.OfferParent();
        if (!parent || !parent->IsNested) return;
        parent->SetPlayerSeen(false);
        m_table.UpdateOfferSeen(*parent, false);
    }

    OffersDataManager& m_table;
    Ref<BadgingSystemManager_R48> m_badges;
    int m_lastTime;
    bool m_hasNew, m_hasNewFree;
};

void OffersDataManager::CheckOffers()
{
    const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance();
    if (!SpindleSessionManager::Instance() || !TutorialController::HasInstance() || !TutorialController::IsFTUEComplete() || !badges)
        return;
    OfferLstNotSeen.clear();
    LinkChildren();
    OfferCheck check(*this, badges);
    for (const Ptr<OffersData>& offer : GetDatabase()) check.Look(offer);
    // Before the server has told what this player may have, all would seem to have ended, and be new again next time.
    isCheckedOffer = OffersData::IsSegmentKnown();
    if (isCheckedOffer) ResetOfferState(check.ended);
    OfferTimerStart(check.started);
    check.Store();
}

void OffersDataManager::LinkChildren()
{
    for (const Ptr<OffersData>& offer : GetDatabase()) offer->ParentID.clear();
    for (const Ptr<GrabBagData>& bag : GrabBagDataManager::Instance().GetDatabase()) bag->OfferParentID.clear();
    for (const Ptr<OffersData>& parent : GetDatabase())
        for (const std::string& id : parent->OfferList) {
            if (const Ptr<OffersData> child = GetData(id)) child->ParentID = parent->ID;
            else if (const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData(id)) bag->OfferParentID = parent->ID;
        }
}

bool OffersDataManager::IsOneTimeOfferOfLeague(const OffersData& offer)
{
    const Ptr<PlayerLeagueData> league = PlayerInfoScript::League().currentPlayerLeague->Form;
    return offer.OneTimeOfferDuration != 0 && league && league->OneTimeOfferID == offer.ID;
}

void OffersDataManager::OfferTimerStart(const List<std::string>& ids)
{
    List<std::string> reported;
    List<bool> clicked;
    for (const std::string& id : ids) {
        const Ptr<OffersData> offer = GetData(id);
        if (!offer) continue;
        offer->SetInteractedTime();
        if (IsOneTimeOfferOfLeague(*offer)) continue;
        reported.Add(id);
        clicked.Add(!offer->NewOffer);
    }
    if (!reported.empty()) Multiplayer::StoreOffersState(reported, clicked)->Execute();
}

void OffersDataManager::ResetOfferState(const List<std::string>& ended)
{
    const bool isNews = ended.Any([this](const std::string& id) { return !m_lastReset.Contains(id); });
    m_lastReset = ended;
    if (isNews) Multiplayer::ResetOffersState(ended)->Execute();
}

// ---- What the player does with them

void OffersDataManager::UpdateOfferSeen(const OffersData& offer, bool seen)
{
    if (seen) OfferLstNotSeen.Remove(offer.ID);
    else if (!OfferLstNotSeen.Contains(offer.ID)) OfferLstNotSeen.Add(offer.ID);
}

void OffersDataManager::OfferInteracted(OffersData& offer)
{
    if (!offer.NewOffer) return;
    if (!IsOneTimeOfferOfLeague(offer)) {
        if (const Ref<StoreMain> store = StoreMain::Instance()) store->OnPlayerClickNewOffer(offer.ID);
        else Multiplayer::StoreOffersState({offer.ID}, {true})->Execute();
    }
    offer.SetOfferClicked();
}

void OffersDataManager::DecrementStock(std::string_view offerId)
{
    if (const Ptr<OffersData> offer = GetData(offerId)) offer->DecrementStock();
}

// ---- Lists

List<Ptr<OffersData>> OffersDataManager::GetOfferList(const List<std::string>& ids, bool fromStore)
{
    List<Ptr<OffersData>> offers;
    List<std::string> used;
    const auto take = [&](const Ptr<OffersData>& offer) {
        offers.Add(offer);
        used.Add(offer->ID);
    };
    for (const std::string& id : ids) {
        const Ptr<OffersData> offer = GetData(id);
        if (offer && (fromStore || !offer->HoldsOthers()) && IsOfferActive(offer, &used, fromStore)) take(offer);
    }
    for (const Ptr<OffersData>& offer : GetDatabase()) {
        if (!fromStore && offer->HoldsOthers()) continue;
        const bool isAlways = fromStore && (offer->IsCashOffer || offer->IsCoinOffer) && !used.Contains(offer->ID);
        if (isAlways || (offer->MagnetOffer && IsOfferActive(offer, &used, fromStore))) take(offer);
    }
    if (!fromStore) StableSort(offers, [](const Ptr<OffersData>& a, const Ptr<OffersData>& b) { return a->Priority() < b->Priority(); });
    return offers;
}

Ptr<OffersData> OffersDataManager::GetOfferDataFromStoreDataID(std::string_view package)
{
    return GetDatabase().Find(
        [&](const Ptr<OffersData>& offer) { return offer->hardCurrencyPackageID == package && IsOfferActive(offer, nullptr, false); });
}

bool OffersDataManager::IsSameOfferEndTime(const List<Ptr<OffersData>>& offers)
{
    return !offers.Any([&](const Ptr<OffersData>& offer) { return offer->EndDate != offers.front()->EndDate; });
}
