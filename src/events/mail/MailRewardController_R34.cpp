#include "events/mail/MailRewardController_R34.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/ui/Button.h"
#include "events/mail/MailClaim.h"
#include "events/mail/MailData.h"
#include "events/mail/MailManager.h"
#include "events/mail/MailRewardSections.h"
#include "events/mail/MailRewardTileScript.h"
#include "items/ItemEvents.h"
#include "net/LKNotification.h"
#include "ui/popups/ReadingPause.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

using Type = MailRewardHeaderRowData::HeaderType;

DESCRIBE(MailRewardController_R34)
{
    FIELDS(scrollerController, ClaimAllButton, claimAllBtnText)
    OPTIONAL_FIELDS(emptyNotice, isInMailbox, DeleteButton, ClaimBar, checkObj)
    BUTTONS(OnSelectAll, OnDelete, OnClaimAll)
}

// ---- The tab

void MailRewardController_R34::Setup()
{
    isTabActive = true;
    if (isInMailbox) mRewardCellList.clear(); // nothing is chosen when it opens
    scrollerController->keepPositionOnReset = false;
    Populate();
    scrollerController->keepPositionOnReset = true; // from now on its rows come and go while the player looks on
}

void MailRewardController_R34::Disable()
{
    isTabActive = false;
    GetObject().SetActive(false);
}

void MailRewardController_R34::OnFocusR34()
{
    if (isTabActive && std::exchange(isForceUpdate, false)) Populate();
}

void MailRewardController_R34::OnEnabled()
{
    if (!MailManager::Instance()) return;
    Follow(this, MailManager::Instance()->OnGetMailRewardComplete, &MailRewardController_R34::OnGetMailRewardComplete);
    Follow(this, MailManager::Instance()->OnNotifyNewMail, &MailRewardController_R34::OnNotifyNewMail);
    Follow(this, ICMultiplayerEvent::onBeltDataUpdated, [](MailRewardController_R34& self, bool) { self.ShowRoom<Type::Belt>(); });
    Follow(this, ICMultiplayerEvent::onUpgradeRuneInventoryLimit, &MailRewardController_R34::ShowRoom<Type::Rune>);
}

// ---- Its list

// What found no room can be sold in the profile.
List<std::string> MailRewardController_R34::Categories() const
{
    List<std::string> categories = MailManager::RewardCategories();
    if (isInMailbox) categories.RemoveIf([](const std::string& category) { return category == Mailbox::BeltRuneFull; });
    return categories;
}

void MailRewardController_R34::Populate()
{
    if (!isTabActive) return;
    m_isFetching = MailManager::Instance()->FetchMailboxNowR37(Categories(), Bind(this, &MailRewardController_R34::OnFetched));
    ShowList();
}

void MailRewardController_R34::OnFetched(bool, const Value&)
{
    m_isFetching = false;
    ShowList();
}

void MailRewardController_R34::ShowList()
{
    if (!isTabActive || !scrollerController) return; // the page may have gone while the server was asked
    List<std::string> chosen;
    for (const Ptr<MailData>& mail : SelectedMailList()) chosen.Add(mail->Id);
    mRewardCellList.clear();
    for (const std::string& category : Categories())
        for (const Ptr<MailData>& mail : MailManager::Instance()->GetMailBox(category)->List) {
            const bool isOfTournament = mail->HasCustomData() && mail->CustomData.Contains("tourney");
            const bool isNews = !mail->HasReward() && !mail->IsClaimed; // there is something to read alone
            const bool isListed =
                isInMailbox ? (mail->HasReward() || isNews) && !mail->Sold && !isOfTournament : mail->IsClaimable() || isNews;
            if (!isListed || !mail->Notice()) continue;
            const auto cell = New<MailRewardTileCell>();
            cell->MailData = mail;
            cell->notification = mail->Rewards();
            cell->Selected = chosen.Contains(mail->Id);
            mRewardCellList.Add(cell);
        }
    StableSort(mRewardCellList, [](const auto& a, const auto& b) { return a->MailData->Date > b->MailData->Date; });

    const List<Ptr<ScrollerDataBase>> rows = ArrangeRewards(mRewardCellList);
    for (const Ptr<ScrollerDataBase>& row : rows) row->DataPopulateCallback = Bind(this, &MailRewardController_R34::PopulateMailRewardTile);
    scrollerController->SetData(rows);
    scrollerController->Reset();
    Switch(emptyNotice, mRewardCellList.empty() && !m_isFetching);
    OnSelectMailCallback();
}

void MailRewardController_R34::PopulateMailRewardTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object)
{
    if (const auto cell = As<MailRewardTileCell>(row)) object->GetComponent<MailRewardTileScript>()->Populate(cell, this);
    else if (const auto header = As<MailRewardHeaderRowData>(row)) object->GetComponent<MailRewardHeader_R54>()->Populate(header, this);
    else if (const auto belts = As<MailRewardRowData>(row)) object->GetComponent<MailRewardRow_R54>()->Populate(this, belts);
}

// Each box of a reply tells of itself, and several changes often come at once.
void MailRewardController_R34::OnGetMailRewardComplete(const Ptr<Mailbox>&)
{
    if (isTabActive && !m_rebuilding) m_rebuilding = StartRoutine(PopulateSoon());
}

Routine MailRewardController_R34::PopulateSoon()
{
    co_await NextFrame();
    ShowList();
}

// It is fetched without the ring: the player is doing something else.
void MailRewardController_R34::OnNotifyNewMail(const Ptr<Mailbox>& box)
{
    if (!isTabActive || !box || box->Category == Mailbox::Messages) return;
    if (const UnsentRequest request = MailManager::Instance()->FetchMailboxR37({box->Category}, nullptr)) request->Execute();
}

template <Type kType>
void MailRewardController_R34::ShowRoom()
{
    for (const Ref<SceneObject>& object : scrollerController->GetActiveCells()) {
        const Ref<MailRewardHeader_R54> header = object->GetComponent<MailRewardHeader_R54>();
        if (header && header->Data() && header->Data()->headerType == kType) header->OnExtendInventory();
    }
}

// ---- Choosing

List<Ptr<MailData>> MailRewardController_R34::SelectedMailList() const
{
    List<Ptr<MailData>> mails;
    for (const Ptr<MailRewardTileCell>& cell : mRewardCellList)
        if (cell->Selected) mails.Add(cell->MailData);
    return mails;
}

void MailRewardController_R34::OnSelectAll()
{
    ReadingPause::Begin(); // "Delete" comes to where this button was
    const bool isAllChosen = SelectedMailList().size() == mRewardCellList.size();
    for (const Ptr<MailRewardTileCell>& cell : mRewardCellList) cell->Selected = !isAllChosen;
    scrollerController->Refresh();
    OnSelectMailCallback();
}

void MailRewardController_R34::OnSelectMailCallback()
{
    const List<Ptr<MailData>> chosen = SelectedMailList();
    const int claimable = int(std::ranges::count_if(chosen, &MailData::IsClaimable));
    Write(claimAllBtnText,
        claimable > 0 ? ZQXLocalization::Fill("!!R54_CLAIM_SELECTED_COUNT", claimable) : ZQXLocalization::Get("!!BUTTON_CLAIMALL"));
    const bool isAnyClaimable = mRewardCellList.Any([](const Ptr<MailRewardTileCell>& cell) { return cell->MailData->IsClaimable(); });
    Switch(ClaimAllButton, isInMailbox ? claimable > 0 : isAnyClaimable);
    Switch(ClaimBar, !mRewardCellList.empty());
    Switch(DeleteButton, chosen.Count() > claimable);
    Switch(checkObj, !chosen.empty() && chosen.size() == mRewardCellList.size());
}

void MailRewardController_R34::OnSectionSelected(Type type)
{
    for (const Ref<SceneObject>& object : scrollerController->GetActiveCells()) {
        const Ref<MailRewardHeader_R54> header = object->GetComponent<MailRewardHeader_R54>();
        if (header && header->Data() && header->Data()->headerType == type) header->OnCellSelected();
        const Ref<MailRewardRow_R54> row = object->GetComponent<MailRewardRow_R54>();
        if (row && row->Data() && row->Data()->headerType == type) row->OnSelectAll();
    }
    OnSelectMailCallback();
}

// ---- Claiming and deleting

void MailRewardController_R34::OnDelete()
{
    ThrowAwayChosen(SelectedMailList(), Bind(this, isInMailbox ? &MailRewardController_R34::Setup : &MailRewardController_R34::Populate));
}

// Those that are chosen, or else all.
void MailRewardController_R34::OnClaimAll()
{
    const bool isAnyChosen = !SelectedMailList().empty();
    List<Ptr<MailData>> mails;
    int counts[3] = {}; // by kind
    for (const Ptr<MailRewardTileCell>& cell : mRewardCellList) {
        if ((isAnyChosen && !cell->Selected) || !cell->MailData->IsClaimable()) continue;
        mails.Add(cell->MailData);
        ++counts[int(cell->headerType)];
    }
    if (counts[int(Type::OtherRewards)] > 0 || MailClaim::HasRoomFor(counts[int(Type::Belt)], counts[int(Type::Rune)])) Claim(mails);
}

void MailRewardController_R34::Claim(const List<Ptr<MailData>>& mails)
{
    MailClaim::Start(mails, {.deletes = !isInMailbox, .oneByOne = isInMailbox}, Bind(this, &MailRewardController_R34::OnClaimed));
}

void MailRewardController_R34::OnClaimed(bool isGranted)
{
    Populate();
    if (isGranted) MailClaim::ShowEarned();
}
