#include "events/mail/MailMessageController_R34.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "engine/ui/Button.h"
#include "events/mail/MailClaim.h"
#include "events/mail/MailData.h"
#include "events/mail/MailManager.h"
#include "events/mail/MailMessageTileScript.h"
#include "ui/popups/ReadingPause.h"
#include "ui/TemplateParts.h"

DESCRIBE(MailMessageController_R34)
{
    FIELDS(scrollerController, ClaimBar, SelectAllButton, DeleteButton, ClaimAllButton)
    OPTIONAL_FIELDS(checkObj, emptyNotice, isInMailbox)
    BUTTONS(OnSelectAll, OnClaimAll, OnDelete)
}

// ---- The tab

void MailMessageController_R34::Setup()
{
    isTabActive = true;
    mailMessageCellList.clear(); // nothing is chosen when it opens
    Populate();
}

void MailMessageController_R34::Disable()
{
    isTabActive = false;
    GetObject().SetActive(false);
}

void MailMessageController_R34::OnFocusR34()
{
    if (isTabActive) Populate();
}

void MailMessageController_R34::OnEnabled()
{
    if (!MailManager::Instance()) return;
    Follow(this, MailManager::Instance()->OnGetMailMessageComplete, &MailMessageController_R34::OnGetMailMessageComplete);
    Follow(this, MailManager::Instance()->OnNotifyNewMail, &MailMessageController_R34::OnNotifyNewMail);
}

// ---- Its list

void MailMessageController_R34::Populate()
{
    if (!isTabActive) return;
    const auto fetched = [](MailMessageController_R34& self, bool, const Value&) {
        self.m_isFetching = false;
        self.ShowList();
    };
    m_isFetching = MailManager::Instance()->FetchMailboxNowR37({std::string(Mailbox::Messages)}, Bind(this, fetched));
    ShowList();
}

void MailMessageController_R34::ShowList()
{
    if (!isTabActive || !scrollerController) return; // the page may have gone while the server was asked
    const List<Ptr<MailData>> chosen = SelectedMailList();
    mailMessageCellList.clear();
    for (const Ptr<MailData>& mail : MailManager::Instance()->GetMailBox(Mailbox::Messages)->List) {
        if (!mail->IsFetched()) continue;
        const auto cell = New<MailMessageTileCell>();
        cell->MailData = mail;
        cell->Selected = chosen.Contains(mail);
        cell->DataPopulateCallback = Bind(this, &MailMessageController_R34::PopulateMailMessageTile);
        mailMessageCellList.Add(cell);
    }
    scrollerController->SetData(mailMessageCellList);
    scrollerController->Reset(/*keepPosition=*/true);
    Switch(emptyNotice, mailMessageCellList.empty() && !m_isFetching);
    PopulateBottomButtons();
}

void MailMessageController_R34::PopulateMailMessageTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object)
{
    object->GetComponent<MailMessageTileScript>()->Populate(As<MailMessageTileCell>(row), this);
}

// It is fetched without the ring: the player is doing something else.
void MailMessageController_R34::OnNotifyNewMail(const Ptr<Mailbox>& box)
{
    if (!isTabActive || !box || box->Category != Mailbox::Messages) return;
    if (const UnsentRequest request = MailManager::Instance()->FetchMailboxR37({box->Category}, nullptr)) request->Execute();
}

// ---- Choosing

List<Ptr<MailData>> MailMessageController_R34::SelectedMailList() const
{
    List<Ptr<MailData>> mails;
    for (const Ptr<MailMessageTileCell>& cell : mailMessageCellList)
        if (cell->Selected) mails.Add(cell->MailData);
    return mails;
}

void MailMessageController_R34::OnSelectAll()
{
    ReadingPause::Begin(); // "Delete" comes to where this button was
    const bool isAllChosen = SelectedMailList().size() == mailMessageCellList.size();
    for (const Ptr<MailMessageTileCell>& cell : mailMessageCellList) cell->Selected = !isAllChosen;
    scrollerController->Refresh();
    PopulateBottomButtons();
}

void MailMessageController_R34::OnSelectMailCallback() { PopulateBottomButtons(); }

void MailMessageController_R34::PopulateBottomButtons()
{
    const List<Ptr<MailData>> chosen = SelectedMailList();
    const int claimable = int(std::ranges::count_if(chosen, &MailData::IsClaimable));
    Switch(ClaimBar, !mailMessageCellList.empty());
    Switch(checkObj, !chosen.empty() && chosen.size() == mailMessageCellList.size());
    Switch(ClaimAllButton, claimable > 0);
    Switch(DeleteButton, isInMailbox ? chosen.Count() > claimable : !chosen.empty() && claimable == 0);
}

// ---- Claiming and deleting

void MailMessageController_R34::OnClaimAll()
{
    MailClaim::Start(SelectedMailList(), {.oneByOne = true}, Bind(this, &MailMessageController_R34::OnClaimed));
}

void MailMessageController_R34::OnClaimed(bool isGranted)
{
    Populate();
    if (isGranted) MailClaim::ShowEarned();
}

void MailMessageController_R34::OnDelete()
{
    ThrowAwayChosen(SelectedMailList(), Bind(this, isInMailbox ? &MailMessageController_R34::Setup : &MailMessageController_R34::Populate));
}
