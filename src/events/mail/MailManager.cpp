#include "events/mail/MailManager.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/StackCountManager.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "events/mail/MailData.h"
#include "events/mail/MailRequests.h"
#include "events/mail/MailTexts.h"
#include "net/RequestBuilder.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/popups/ToastController.h"

DESCRIBE(MailManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

const List<std::string>& MailManager::RewardCategories()
{
    static const List<std::string> categories = {std::string(Mailbox::PVP), std::string(Mailbox::FactionFeud),
        std::string(Mailbox::FactionReward), std::string(Mailbox::Invasion), std::string(Mailbox::VersusRewardBox),
        std::string(Mailbox::BeltRune), std::string(Mailbox::PotalIap), std::string(Mailbox::BeltRuneFull),
        std::string(Mailbox::FactionBoss)};
    return categories;
}

void MailManager::OnCreated()
{
    Singleton::OnCreated();
    _Mailboxes.Set(std::string(Mailbox::Messages), New<Mailbox>(Mailbox::Messages));
    for (const std::string& category : RewardCategories()) _Mailboxes.Set(category, New<Mailbox>(category));
}

int MailManager::GetMailCount(std::string_view category) const
{
    const Ptr<Mailbox> box = GetMailBox(category);
    return box ? box->List.Count() : 0;
}

// ---- Fetching

UnsentRequest MailManager::FetchMailboxR37(const List<std::string>& categories, MessageCallback done)
{
    int count = 1000;
    List<std::string> wanted;
    List<std::pair<Ptr<Mailbox>, int>> announced;
    for (const std::string& category : categories) {
        const Ptr<Mailbox> box = GetMailBox(category);
        if (!box || !box->NeedsFetch()) continue;
        wanted.Add(category);
        if (!box->HasNewMail()) continue;
        if (std::exchange(box->FetchComplete, false)) count = std::max(count, box->NewMailCount);
        announced.Add({box, std::exchange(box->NewMailCount, 0)});
    }
    if (wanted.empty()) return nullptr;
    // What was not fetched after all is still news.
    const auto putBack = [announced] {
        for (const auto& [box, mails] : announced) box->NewMailCount = std::max(box->NewMailCount, mails);
    };
    const auto fetched = [putBack, done](bool success, const Value& data) {
        if (!success) putBack();
        done(success, data);
    };
    return Multiplayer::GetMailR37(JoinTexts(wanted, ","), 0, count, fetched)->IfLost([putBack](bool) { putBack(); });
}

bool MailManager::FetchMailboxNowR37(const List<std::string>& categories, MessageCallback done)
{
    const UnsentRequest request = FetchMailboxR37(categories, std::move(done));
    if (request) Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
    return bool(request);
}

// ---- What the server sends

void MailManager::NewMail(
    const std::string& id, const std::string& category, const std::string& toastPreview, int64_t date, const Value& customData)
{
    const Ptr<Mailbox> box = GetMailBox(category);
    if (box) {
        ++box->Unread;
        ++box->NewMailCount;
        if (!_Mail.Contains(id)) {
            MailData announced;
            announced.Id = id;
            announced.Date = date;
            if (customData.IsMap()) announced.CustomData = customData;
            AddMail(category, New<MailData>(announced));
        }
    }
    if (toastPreview.find("!!LOC_NUDGE_TOAST_MESSAGE") != std::string::npos)
        ToastController::ShowActionableToast(
            ZQXLocalization::Get("!!R47_NUDGE_RECEIVE_TOAST"), "larkspur://dat.Action.nudgeinbox/" + category + "/" + id);
    OnNotifyNewMail(box);
    UpdateMailStackCounts();
}

void MailManager::AddMail(std::string_view category, const MailData& details)
{
    if (!GetMailBox(category)) return;
    const Ptr<MailData> known = GetMail(details.Id);
    if (known && known->IsFetched()) return;
    const Ptr<MailData> mail = known ? known : New<MailData>();
    Mailbox* const box = mail->Mailbox;
    *mail = details;
    mail->Mailbox = box;
    if (mail->Sender == "System") mail->Sender = ZQXLocalization::Get("!!MAIL_SENDER_ADMIN");
    if (!known) AddMail(category, mail);
}

void MailManager::AddMail(std::string_view category, const Ptr<MailData>& mail)
{
    const Ptr<Mailbox> box = GetMailBox(category);
    if (!mail || !box || _Mail.Contains(mail->Id)) return;
    _Mail.Set(mail->Id, mail);
    box->AddMail(mail);
}

// Nobody could claim or read them, and they would count as unread for ever. They stay known, so that they do not come again.
void MailManager::DropInvalid(Mailbox& box)
{
    if (box.Category == Mailbox::Messages) return;
    List<Ptr<MailData>> valid;
    for (const Ptr<MailData>& mail : box.List) {
        if (!mail->IsFetched()) valid.Add(mail);
        else if (mail->Notice()) {
            MailTexts::Prepare(*mail);
            valid.Add(mail);
        }
    }
    if (valid.size() < box.List.size()) box.OverrideList(std::move(valid));
}

void MailManager::FinishFetch(const List<std::string>& categories)
{
    for (const std::string& category : categories) {
        const Ptr<Mailbox> box = GetMailBox(category);
        if (!box) continue;
        DropInvalid(*box);
        if (box->List.empty()) box->FetchComplete = true;
        box->Unread = box->CountUnread();
    }
    UpdateMailStackCounts();
    OnNotifyNewMail(nullptr);
    for (const std::string& category : categories) {
        const Ptr<Mailbox> box = GetMailBox(category);
        if (!box) continue;
        OnGetMailComplete(box);
        (category == Mailbox::Messages ? OnGetMailMessageComplete : OnGetMailRewardComplete)(box);
    }
}

void MailManager::SetUnreadRewards(const List<std::string>& ids)
{
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    for (const std::string& id : std::exchange(m_unreadRewards, ids))
        if (!ids.Contains(id)) badges.SaveMailItemToLocal(BadgeGroup::ProfileRewards, id, /*remove=*/true);
    for (const std::string& id : ids) badges.SaveMailItemToLocal(BadgeGroup::ProfileRewards, id, /*remove=*/false);
    UpdateMailStackCounts();
}

void MailManager::AddVersusWeeklyRewardMail(
    const std::string& id, bool isRead, bool isClaimed, const List<std::string>& rewards, int64_t date, const std::string& place)
{
    ValueList texts;
    for (const std::string& reward : rewards) texts.push_back(reward);
    MailData mail;
    mail.Id = id;
    mail.SrcId = mail.Sender = "System";
    mail.Subject = "!!R36_MAIL_TITLE_VERSUS_WEEKLY_REWARD";
    mail.Body = "!!R36_MAIL_BODY_VERSUS_WEEKLY_REWARD" + (place.empty() ? "" : "|" + place);
    mail.Date = date;
    mail.IsRead = isRead;
    mail.IsClaimed = isClaimed;
    mail.CustomData = ValueMap{{"notify_id", "GeneralReward"}, {"ts", std::to_string(date)}, {"rewards", texts}, {"id", id}};
    AddMail(Mailbox::VersusRewardBox, mail);
}

// ---- Reading and deleting

static void TakeOffBadges(const MailData& mail)
{
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        badges->OpenMailItem(mail.IsIn(Mailbox::Messages) ? BadgeGroup::ProfileMess : BadgeGroup::ProfileRewards, mail.Id);
}

void MailManager::ReadMail(const Ptr<MailData>& mail)
{
    if (!mail) return;
    if (mail->Mailbox) {
        mail->Mailbox->ReadMail(*mail);
        TakeOffBadges(*mail);
    }
    OnReadMail(mail);
    UpdateMailStackCounts();
}

void MailManager::OpenMail(const Ptr<MailData>& mail)
{
    if (!mail || mail->IsRead || mail->Id.empty()) return;
    Multiplayer::ReadMail(mail->Id)->Execute();
    ReadMail(mail);
}

void MailManager::DeleteMail(const Ptr<MailData>& mail, bool shouldUpdateMailStackCount)
{
    if (!mail) return;
    if (mail->Mailbox) {
        TakeOffBadges(*mail);
        mail->Mailbox->RemoveMail(mail);
    }
    _Mail.Remove(mail->Id);
    OnDeleteMail(mail);
    if (shouldUpdateMailStackCount) UpdateMailStackCounts();
}

void MailManager::MoveToFullBox(const Ptr<MailData>& mail)
{
    const bool isThere = mail->IsIn(Mailbox::BeltRuneFull);
    DeleteMail(mail, /*shouldUpdateMailStackCount=*/false);
    mail->IsClaimed = false;
    if (!isThere) {
        mail->IsRead = false;
        mail->Date = TFUtils::EpochTimeMillis();
    }
    AddMail(Mailbox::BeltRuneFull, mail);
    RefreshUnreadCount(Mailbox::BeltRuneFull);
}

// ---- Counts

void MailManager::RefreshUnreadCount(std::string_view category)
{
    const Ptr<Mailbox> box = GetMailBox(category);
    if (!box) return;
    box->Unread = box->CountUnread();
    OnNotifyNewMail(nullptr);
    UpdateMailStackCounts();
}

int MailManager::GetUnreadMailCount() const
{
    const Ptr<Mailbox> box = GetMailBox(Mailbox::Messages);
    return box ? box->Unread : 0;
}

bool MailManager::IsOfRunningTournament(const MailData& mail) const
{
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    return hub && hub->CurrentTournament && mail.CustomText("tourney") == hub->CurrentTournament->ID && !mail.IsRead;
}

int MailManager::GetUnreadRewardCount() const
{
    int count = 0;
    bool isAllFetched = true;
    for (const std::string& category : RewardCategories()) {
        const Ptr<Mailbox> box = GetMailBox(category);
        if (!box) continue;
        isAllFetched = isAllFetched && !box->NeedsFetch();
        count += box->Unread;
        if (category != Mailbox::PVP) continue;
        for (const Ptr<MailData>& mail : box->List) count -= IsOfRunningTournament(*mail);
    }
    if (!isAllFetched)
        for (const std::string& id : m_unreadRewards) count += !_Mail.Contains(id);
    return std::max(count, 0);
}

int MailManager::CountClaimable(std::string_view category, std::string_view tourneyID) const
{
    const Ptr<Mailbox> box = GetMailBox(category);
    return !box ? 0 : int(std::ranges::count_if(box->List, [&](const Ptr<MailData>& mail) {
        return mail->CustomText("tourney") == tourneyID && !mail->IsClaimed && mail->CustomText("notify_id") != "LeaderboardReward";
    }));
}

void MailManager::UpdateMailStackCounts()
{
    if (!m_counting) m_counting = StartRoutine(CountSoon());
}

Routine MailManager::CountSoon()
{
    do co_await NextFrame();
    while (!BadgingSystemManager_R48::Instance() || !StackCountManager::Instance());
    MarkForBadges();
    StackCountManager::Instance()->Set(StackCountType::Stack_MailMessages, GetUnreadMailCount());
    StackCountManager::Instance()->Set(StackCountType::Stack_MailRewards, GetUnreadRewardCount());
    constexpr int kMail = 2; // among what the profile's button stands for
    BadgingSystemManager_R48::Instance()->DispatchProfileHomeBadgeChangedEvent(kMail, /*isOpen=*/false);
}

void MailManager::MarkForBadges() const
{
    for (const BadgeGroup group : {BadgeGroup::ProfileMess, BadgeGroup::ProfileRewards})
        BadgingSystemManager_R48::Instance()->CleanupInactiveBadgeData(group);
    const auto mark = [](const Ptr<Mailbox>& box, BadgeGroup group) {
        for (const Ptr<MailData>& mail : box->List)
            BadgingSystemManager_R48::Instance()->SaveMailItemToLocal(group, mail->Id, /*remove=*/mail->IsRead);
    };
    mark(GetMailBox(Mailbox::Messages), BadgeGroup::ProfileMess);
    for (const std::string& category : RewardCategories()) {
        const Ptr<Mailbox> box = GetMailBox(category);
        const bool isRunning =
            category == Mailbox::PVP && box->List.Any([&](const Ptr<MailData>& mail) { return IsOfRunningTournament(*mail); });
        if (!isRunning) mark(box, BadgeGroup::ProfileRewards);
    }
}

bool MailManager::CheckReadedMail(const Ptr<Mailbox>& box, std::string_view id)
{
    return box && box->Unread > 0 && box->List.Any([&](const Ptr<MailData>& mail) { return mail->Id == id && mail->IsRead; });
}

bool MailManager::CheckReadedReward(std::string_view id) const
{
    return RewardCategories().Any([&](const std::string& category) { return CheckReadedMail(GetMailBox(category), id); });
}

bool MailManager::IsGone(std::string_view id, bool isMessage) const
{
    const auto isOpen = [this](std::string_view category) { return GetMailBox(category)->NeedsFetch(); };
    const bool isAnyOpen = isMessage ? isOpen(Mailbox::Messages) : RewardCategories().Any(isOpen);
    return !isAnyOpen && !GetMail(id);
}

// ---- Claims

void MailManager::ClearEarnedReward()
{
    allRewardsDict.clear();
    unclaimedCount = 0;
    RewardsDict = {};
}

void MailManager::AddEarnedReward()
{
    if (RewardsDict) allRewardsDict.Add(std::exchange(RewardsDict, {}));
}
