#include "events/mail/MailClaim.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "events/mail/MailData.h"
#include "events/mail/MailManager.h"
#include "events/mail/MailReports.h"
#include "events/mail/MailRequests.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneInventoryUpgradeModal_R39.h"
#include "net/RequestBuilder.h"
#include "pvp/VersusRequests.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

using Mails = List<Ptr<MailData>>;

namespace {
// Mails of showdowns have requests of their own.
struct Groups {
    explicit Groups(const Mails& mails)
    {
        for (const Ptr<MailData>& mail : mails) (mail->IsIn(Mailbox::VersusRewardBox) ? ofShowdowns : others).Add(mail);
    }
    Mails ofShowdowns, others;
};

class ClaimRun : public Shared {
public:
    ClaimRun(const Mails& mails, MailClaim::Options options, Callback<bool> done) : m_options(options), m_done(std::move(done))
    {
        const Groups groups(mails);
        for (const Mails& group : {groups.ofShowdowns, groups.others}) {
            if (!options.oneByOne && !group.empty()) m_batches.Add(group);
            if (options.oneByOne)
                for (const Ptr<MailData>& mail : group) m_batches.Add({mail});
        }
    }
    ~ClaimRun() override;
    void Next();

private:
    void OnAnswer(bool success, const Value&);
    void TakeGranted();

    const MailClaim::Options m_options;
    Callback<bool> m_done;
    List<Mails> m_batches; // of which the first is under way
    bool m_isGranted = false;
};
}

static ClaimRun* s_running = nullptr;

ClaimRun::~ClaimRun()
{
    if (s_running == this) s_running = nullptr; // its request was given up with the session
}

void ClaimRun::Next()
{
    if (m_batches.empty()) {
        s_running = nullptr;
        if (m_isGranted) PlaySound("Sounds/Claim");
        if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->ClaimingRewards(0);
        return std::exchange(m_done, nullptr)(m_isGranted);
    }
    List<std::string> ids;
    for (const Ptr<MailData>& mail : m_batches[0]) ids.Add(mail->Id);
    MailManager::Instance()->RewardsDict = {};
    const MessageCallback answered = Bind(this, &ClaimRun::OnAnswer);
    const bool isOfShowdowns = m_batches[0][0]->IsIn(Mailbox::VersusRewardBox);
    const Ptr<TFServerOp> request = isOfShowdowns ? Multiplayer::ClaimWeeklyRewards(ids, answered, m_options.deletes)
                                                  : Multiplayer::ClaimMailRewards(ids, answered, m_options.deletes);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

void ClaimRun::OnAnswer(bool success, const Value&)
{
    if (success && MailManager::Instance()->RewardsDict.IsMap()) TakeGranted();
    m_batches.RemoveAt(0);
    Next();
}

void ClaimRun::TakeGranted()
{
    MailManager& all = *MailManager::Instance();
    const Value* withoutRoom = all.RewardsDict.Find("mail_ids");
    m_isGranted = true;
    for (const Ptr<MailData>& mail : m_batches[0]) {
        all.ReadMail(mail);
        if (withoutRoom && withoutRoom->IsList() && withoutRoom->List().Contains(mail->Id)) {
            ++all.unclaimedCount;
            if (m_options.deletes) all.MoveToFullBox(mail);
            continue;
        }
        mail->IsClaimed = true;
        MailReports::Claimed(*mail);
        if (m_options.deletes) all.DeleteMail(mail, /*shouldUpdateMailStackCount=*/true);
    }
    all.AddEarnedReward();
}

bool MailClaim::Start(const List<Ptr<MailData>>& mails, Options options, Callback<bool> done)
{
    Mails open = mails;
    open.RemoveIf([](const Ptr<MailData>& mail) { return !mail || !mail->IsClaimable(); });
    if (open.empty() || s_running) return false;
    MailManager::Instance()->ClearEarnedReward();
    const Ptr<ClaimRun> run = New<ClaimRun>(open, options, std::move(done));
    s_running = run.get();
    run->Next();
    return true;
}

void MailClaim::ShowEarned() { UIManager::Instance()->QueuePush("frontEnd_mailRewardEarned"); }

bool MailClaim::HasRoomFor(int belts, int runes)
{
    using Modal = RuneInventoryUpgradeModal_R39;
    const BeltRuneManager_R39& holdings = *BeltRuneManager_R39::GetBeltRuneManager();
    const bool isBeltsFull = int(holdings.allBelts.size()) >= holdings.beltInventorySlot();
    const bool isRunesFull = int(holdings.buffRuneDict.size()) >= holdings.runeInventorySlot();
    const bool fits = (belts > 0 && !isBeltsFull) || (runes > 0 && !isRunesFull) || (belts <= 0 && runes <= 0);
    if (!fits) Modal::OfferForMail(belts > 0 ? Modal::Kind::Belt : Modal::Kind::Rune);
    return fits;
}

void ThrowAway(const Mails& mails, Callback<bool> done)
{
    if (mails.empty()) return;
    if (const Groups groups(mails); !groups.ofShowdowns.empty() && !groups.others.empty())
        return ThrowAway(groups.ofShowdowns, [others = groups.others, done](bool success) {
            if (success) ThrowAway(others, done);
            else done(false);
        });
    List<std::string> ids;
    for (const Ptr<MailData>& mail : mails) ids.Add(mail->Id);
    const MessageCallback answered = [mails, done](bool success, const Value&) {
        if (success)
            for (const Ptr<MailData>& mail : mails) MailManager::Instance()->DeleteMail(mail, /*shouldUpdateMailStackCount=*/true);
        done(success);
    };
    const Ptr<TFServerOp> request = mails[0]->IsIn(Mailbox::VersusRewardBox) ? Multiplayer::DeleteWeeklyRewards(ids, answered)
                                    : ids.size() == 1                        ? Multiplayer::DeleteMail(ids[0], answered)
                                                                             : Multiplayer::DeleteMail(ids, answered);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

void ThrowAwayChosen(Mails mails, Callback<> done)
{
    const bool isAnySpared = mails.RemoveIf([](const Ptr<MailData>& mail) { return mail->IsClaimable(); }) > 0;
    ThrowAway(mails, [isAnySpared, done](bool success) {
        done();
        if (success && isAnySpared) Tell("!!MAIL_DELETE_CONFIRM", "!!MAIL_DELETE_CONFIRM_BODY");
    });
}
