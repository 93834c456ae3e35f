// PostMatchController_r16: rewards of contest superstars, live events and mentors.
#include "battle/results/PostMatchController_r16.h"

#include "battle/results/StartedMatch.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEProgressData_UIBattle_R44.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/contests/superstars/ICSSIdentifierData_R44.h"
#include "factions/boss/FactionBossRBE.h"
#include "items/RewardEntry.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

template <class T>
static T At(const List<T>& list, int index)
{
    return index >= 0 && index < list.Count() ? list[size_t(index)] : T();
}

// ---- Contest superstars

void PostMatchController_r16::CacheCSSReward_R44(const Ptr<RewardEntry>& reward)
{
    if (!reward) return;
    cssRewardLst.Add(reward);
    Report(reward, "contest_super_star_reward");
}

void PostMatchController_r16::CacheCSSReward_R48(const Ptr<RewardEntry>& reward, std::string_view contestSuperstar)
{
    if (!reward) return;
    CSSIdentifierLst.Add(CSSData_R44::GetCSSIdentifierData(contestSuperstar));
    CacheCSSReward_R44(reward);
}

void PostMatchController_r16::CacheCSSReward_R55(const Ptr<RewardEntry>& reward)
{
    if (reward && cssRewardLst.Count() < 2) cssRewardLst.Add(reward);
}

void PostMatchController_r16::CacheCSSIdentifierArr_R44(const Ptr<CSSTourDataBase_R48>& tour)
{
    if (!tour || !LKGame_R50::HasInstance()) return;
    for (const Ptr<PlayerState>& fighter : LKGame_R50::Instance()->UserPlayers) {
        const List<std::string> ids = fighter && fighter->Wrestler ? tour->GetCSSIDsOf(*fighter->Wrestler) : List<std::string>();
        if (!ids.empty()) CSSIdentifierLst.Add(CSSData_R44::GetCSSIdentifierData(ids[0]));
    }
}

Ptr<RewardEntry> PostMatchController_r16::GetCSSReward(int index) const { return At(cssRewardLst, index); }
Ptr<ICSSIdentifierData_R44> PostMatchController_r16::GetCSSIdentifierData(int index) const { return At(CSSIdentifierLst, index); }

void ParseCSSReward_R44(const Value& rewards, PostMatchController_r16& panel)
{
    if (!rewards.IsList()) return;
    for (const Value& text : rewards.List())
        Guarded("a reward of a contest superstar",
            [&] { panel.CacheCSSReward_R44(RewardEntry::GachaResultToRewardEntry(Json::Parse(text.IsText() ? text.Text() : "{}"))); });
}

void ParseCSSReward_R48(const Value& rewards, PostMatchController_r16& panel, const Ptr<CSSTourDataBase_R48>& tour)
{
    if (!rewards.IsMap()) return;
    for (const auto& [id, record] : rewards.Map()) {
        const Value* bonus = record.IsMap() ? record.Find("bonus") : nullptr;
        if (bonus && bonus->IsList())
            for (const Value& text : bonus->List())
                Guarded("a reward of a contest superstar",
                    [&] { panel.CacheCSSReward_R48(RewardEntry::GachaResultToRewardEntry(Json::Parse(text.Text())), id); });
        const int attempt = TFUtils::LoadInt(record, "attempt", -1);
        if (tour && attempt != -1) tour->SetAttemptedNumber(id, attempt);
    }
}

// ---- Live events

Ptr<RBEProgressData_UIBattle_R44> PostMatchController_r16::GetRBEProgressData(const RBEUser& user) const
{
    return mRBEProgressDataList.Find([&](const Ptr<RBEProgressData_UIBattle_R44>& one) { return one->user.get() == &user; });
}

void PostMatchController_r16::CacheRBEProgressData(const Value& progress)
{
    if (!progress.IsMap() || !RBEManager::HasInstance()) return;
    for (const auto& [event, value] : progress.Map()) {
        const Ptr<RBEUser> user = RBEManager::Instance()->GetRBEUserForCSS(event);
        if (!user || !user->Event()) continue;
        if (const Ptr<RBEProgressData_UIBattle_R44> known = GetRBEProgressData(*user)) known->UpdateData(value);
        else mRBEProgressDataList.Add(New<RBEProgressData_UIBattle_R44>(user, value));
    }
}

void PostMatchController_r16::CacheRBERewardFactionBoss(const Ptr<FactionBossRBE>& won)
{
    if (!won || !won->reward) return;
    CacheCSSReward_R55(won->reward);
    rbeIDForCSS = won->eventID;
    CacheRBEProgressDataR55(won->eventID, *won->reward, won->currentPoints, won->addedPoints);
}

void PostMatchController_r16::CacheRBEProgressDataR55(
    std::string_view eventId, const RewardEntry& reward, int currentPoints, int addedPoints)
{
    const Ptr<RBEUser> user = RBEManager::HasInstance() && !eventId.empty() ? RBEManager::Instance()->GetRBEUser(eventId) : nullptr;
    if (!user || !user->Event()) return;
    Ptr<RBEProgressData_UIBattle_R44> progress = GetRBEProgressData(*user);
    if (!progress) mRBEProgressDataList.Add(progress = New<RBEProgressData_UIBattle_R44>(user, currentPoints - addedPoints));
    progress->UpdateDataR55(reward.itemID, reward.Amount, addedPoints);
}

bool PostMatchController_r16::BringsEventPoints(const RewardEntry& reward, std::string_view eventId) const
{
    return mRBEProgressDataList.Any([&](const Ptr<RBEProgressData_UIBattle_R44>& progress) {
        return (eventId.empty() || progress->user->EventID == eventId) && progress->PointsOf(reward) > 0;
    });
}

std::optional<RBEProgressBarData_UIBattle_R44> PostMatchController_r16::GetRBEProgressBarDataForReward(
    const Rewards& rewards, std::string_view eventId)
{
    for (const Ptr<RBEProgressData_UIBattle_R44>& progress : mRBEProgressDataList) {
        if (!eventId.empty() && progress->user->EventID != eventId) continue;
        const std::optional<RBEProgressBarData_UIBattle_R44> shown = progress->GetRBEProgressBarDataForReward(rewards);
        if (!shown) continue;
        RBEManager::Instance()->RemoveDataRBEFromToastData(*shown);
        return shown;
    }
    return std::nullopt;
}

// ---- Mentors

static Ptr<RewardEntry> MakeMentorReward(const MentorBonus& bonus)
{
    Ptr<WrestlerItem> mentor;
    if (LKGame_R50::HasInstance())
        for (const Ptr<PlayerState>& fighter : LKGame_R50::Instance()->UserPlayers)
            if (fighter && fighter->Wrestler && fighter->Wrestler->Form->ID == bonus.superstar)
                if (const Ptr<Trainer> trainer = fighter->Wrestler->GetMentor()) mentor = trainer->wrestler();
    return New<RewardEntry>(bonus.item, bonus.amount, bonus.superstar, mentor);
}

void PostMatchController_r16::CacheCSSMentorReward(const Value& bonuses) { StartOfMatch().cssMentorRewardLst = ReadMentorBonuses(bonuses); }

void PostMatchController_r16::CacheMentorReward(const Value& bonuses)
{
    List<MentorBonus>& promised = StartOfMatch().cssMentorRewardLst;
    mentorRewardLst.clear();
    for (MentorBonus bonus : ReadMentorBonuses(bonuses)) {
        const int index = promised.FindIndex([&](const MentorBonus& one) { return one.superstar == bonus.superstar; });
        if (index >= 0) {
            bonus.amount += promised[size_t(index)].amount;
            promised.RemoveAt(size_t(index));
        }
        mentorRewardLst.Add(MakeMentorReward(bonus));
    }
    CheckCacheCSSMentorRewardAtEndBattle();
}

void PostMatchController_r16::CheckCacheCSSMentorRewardAtEndBattle()
{
    for (const MentorBonus& promised : std::exchange(StartOfMatch().cssMentorRewardLst, {}))
        mentorRewardLst.Add(MakeMentorReward(promised));
}

int PostMatchController_r16::GetMentorBonusByType(std::string_view rewardId) const
{
    int sum = 0;
    for (const Ptr<RewardEntry>& bonus : mentorRewardLst)
        if (bonus->itemID == rewardId) sum += bonus->Amount;
    return sum;
}

bool PostMatchController_r16::HasCurrencyMentorBonus() const
{
    return mentorRewardLst.Any([](const Ptr<RewardEntry>& bonus) { return bonus->itemID != "score"; });
}
