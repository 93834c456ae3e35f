#include "pvp/cards/FightCard.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/Enums.h"
#include "campaign/CampaignRequests.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "net/RequestBuilder.h"
#include "pvp/BotConstructionData.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/cards/FightCardRewardsData.h"
#include "pvp/cards/FightCardSlotTemplateData.h"
#include "pvp/PvpReports.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

using Team = FightCard::Team;

static LKPVEProgressionData& Progress() { return PlayerInfoScript::Progress(); }

FightCard::FightCard(Ptr<FightCardData> row, Ptr<ChapterData> chapter) : Chapter(std::move(chapter)), Data(std::move(row))
{
    Rewards = FightCardRewardsDataManager::Instance().GetRewardsForID(Data->RewardID);
    int places = 0;
    for (const std::string& id : {Data->SlotID_1, Data->SlotID_2, Data->SlotID_3}) {
        const Ptr<FightCardSlotTemplateData> slots = FightCardSlotTemplateDataManager::Instance().GetData(id);
        if (!slots) continue;
        Slots.Add(slots);
        places += slots->Slots;
    }
    Wrestlers.resize(size_t(std::max(places, 0)));
    LockedTotalTalent = Progress().GetFightCardLockedTotalTalent(Difficulty, Chapter);
    if (const int64_t left = GetTimeRemaining(); left > 0) m_end = TFUtils::ServerTimeUtc().ToUnix() + left;
}

void FightCard::Init()
{
    for (const Ptr<QuestData>& quest : Matches()) {
        const Value saved = Progress().GetQuestDictInStatusList(Difficulty, quest, false);
        if (!saved) continue;
        const List<float> health = TFUtils::TryLoadList<float>(saved, "opponent_damage").value_or(List<float>());
        const QuestData::Loadouts foes = quest->SetLoadouts();
        for (size_t i = 0; i < std::min(health.size(), foes.size()); ++i)
            if (foes[i]) SetOpponentHealth(quest->ID, foes[i]->WrestlerID(), health[i]);
        Team winners;
        for (const std::string& id : TFUtils::TryLoadList<std::string>(saved, "winner_ids").value_or(List<std::string>()))
            if (const auto winner = New<WrestlerItem>(id, 0); winner->Form) winners.Add(winner);
        if (!winners.empty()) RecordPlayerVictory(quest->ID, winners);
    }
}

// ---- The line-up

std::optional<Team> FightCard::FindLockedTeam(const List<std::string>& ids) const
{
    Team team;
    for (const std::string& id : ids) {
        team.Add(id.empty() ? nullptr : PlayerInfoScript::Resources().GetWrestler(id));
        if (team.back() && !team.back()->InFightCard) return std::nullopt;
    }
    return team;
}

void FightCard::Join(const List<std::string>& superstars)
{
    const std::optional<Team> team = FindLockedTeam(superstars);
    if (!team || team->empty()) return Quit();
    Joined = true;
    Wrestlers = *team;
    for (const Ptr<WrestlerItem>& wrestler : Wrestlers)
        if (wrestler) m_highestTalent = std::max(m_highestTalent, wrestler->Talent());
    BuildFightCardOpponent();
}

void FightCard::Quit()
{
    Joined = false;
    std::ranges::fill(Wrestlers, nullptr);
}

void FightCard::RefreshWrestlerList()
{
    const List<std::string> ids = Progress().GetFightCardWrestlerList(Difficulty, Chapter);
    if (ids.empty() || HasEnded()) return; // its results still tell who stood there
    if (const std::optional<Team> team = FindLockedTeam(ids)) Wrestlers = *team;
    else Quit();
}

// So that the next run begins with its first match, also when the server's new progress never comes.
void FightCard::ForgetMatches()
{
    const Value chapter = Progress().GetChapterStatusObjects(Difficulty, Chapter);
    if (!chapter || Matches().empty()) return;
    for (const Ptr<QuestData>& quest : Matches()) chapter.Map().Remove(quest->ID);
    Progress().GetQuestDictInStatusList(Difficulty, Matches().front(), /*autoadd=*/true).Set(LKPVEProgressionData::STAR_COUNT_KEY, -1);
}

void FightCard::ApplyQuitState(bool isQuit)
{
    LKAnalyticsManager::TrackFightCardOver(*this, isQuit);
    for (const Ptr<QuestData>& quest : Matches()) // the next run may earn a contest's bonus again
        if (const Ptr<CSSTourDataBase_R48> tour = quest->GetCSSTourData()) tour->m_ClaimedTimestamp = -1;
    Quit();
    FlushOpponentHealth();
    Progress().ClearFightCardLockedTotalTalent(Difficulty, Chapter);
    Progress().SetFightCardWrestlerList(Difficulty, Chapter, {});
    ForgetMatches();
    FightCardManager::Instance()->ForceResetFightCard(Data->ID); // this card may end with it
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetPVEProgress());
}

bool FightCard::CheckAllWrestlersInjured() const
{
    return Joined && !Wrestlers.empty() && !Wrestlers.Any([](const Ptr<WrestlerItem>& one) { return one && !one->IsInjured(); });
}

static int SumTalents(const Team& lineup)
{
    int sum = 0;
    for (const Ptr<WrestlerItem>& wrestler : lineup)
        if (wrestler) sum += wrestler->Talent();
    return sum;
}

int FightCard::GetTotalTalent() const { return LockedTotalTalent != 0 ? LockedTotalTalent : SumTalents(Wrestlers); }

int FightCard::getSlotTierFromSlotIndex(int slot) const
{
    for (const Ptr<FightCardSlotTemplateData>& row : Slots)
        if ((slot -= row->Slots) < 0) return row->Tier;
    return -1;
}

// ---- The bots

// The first is an easy one for the line-up. Each later one adds a step, which grows with the match and with how far the line-up
// lies below the best that ever joined.
int FightCard::GetTalentOfMatch(int match) const
{
    const int fighters = int(std::ranges::count_if(Wrestlers, [](const Ptr<WrestlerItem>& one) { return bool(one); }));
    const float mean = fighters > 0 ? float(SumTalents(Wrestlers)) / float(fighters) : 0, best = float(std::max(m_highestTalent, 1));
    const float matches = float(std::max(Matches().Count(), 1));
    float talent = RoundHalfEven(Data->LowestTalent * mean);
    for (int i = 2; i <= match; ++i)
        talent =
            RoundHalfEven(Data->ModifierAdjustment * ((mean + best) * 0.5f * (((best - mean) / best + 1) * (float(i) / matches))) + talent);
    return ToInt(talent);
}

void FightCard::BuildFightCardOpponent()
{
    Opponents.clear();
    int match = 0;
    for (const Ptr<QuestData>& quest : Matches()) {
        const int talent = GetTalentOfMatch(++match);
        const bool isTag = quest->MatchType() == SpecialMatchType::TagTeam;
        Team& bots = Opponents.Make(quest->ID);
        for (const Ptr<QuestLoadoutData>& loadout : isTag ? quest->SetLoadouts() : QuestData::Loadouts{quest->SetLoadout()})
            if (const Ptr<WrestlerItem> bot = loadout ? BuildOpponent(*loadout, talent, !isTag) : nullptr) {
                bot->UpdateTrainerInfo(loadout->Trainers(), /*playerOwned=*/false);
                bot->PopulateBeltRuneTemplate(*loadout);
                if (isTag) bot->PopulteScalingData(*loadout);
                bots.Add(bot);
            }
    }
}

Ptr<WrestlerItem> FightCard::BuildOpponent(const QuestLoadoutData& loadout, int talent, bool usesItsMoves) const
{
    constexpr int kMostSkins = 1000;
    List<Ptr<AbilityItem>> moves;
    if (usesItsMoves)
        for (const QuestLoadoutEntry& entry : loadout.Entries())
            if (entry.Ability) moves.Add(entry.BuildAbilityItem());
    const Ptr<WrestlerItem> bot =
        BotConstructionDataManager::Instance().BuildBaseSuperStar(Data->BotConstructID, loadout.WrestlerID(), talent, moves);
    if (!bot) return nullptr;
    bot->EquipOpponentSkin(loadout.SkinVisualID());
    bot->acquiredSkinIDs.resize(size_t(std::clamp(loadout.SkinBoostCount(), 0, kMostSkins)));
    if (talent > bot->Talent()) Raise(*bot, talent);
    bot->CurrentHP = bot->HP();
    return bot;
}

// Takes one step after the other, and the last one back when the talent lay closer to the aim before it.
template <class Step, class Back>
static bool StepTowards(const WrestlerItem& bot, float aim, Step step, Back back)
{
    const float before = float(bot.Talent());
    step();
    const float after = float(bot.Talent());
    if (aim < before || aim > after) return false;
    if (aim - before < after - aim || before == RoundHalfEven(aim)) back();
    return true;
}

// First its moves make up for a part of what it lacks, in turns, then its level for the rest.
void FightCard::Raise(WrestlerItem& bot, int talent) const
{
    const float own = float(bot.Talent()), forMoves = Data->BotMoveMod * (float(talent) - own) + own;
    bool canGrow = true, isThere = false;
    while (canGrow && !isThere) {
        canGrow = false;
        for (const Ptr<AbilityItem>& move : bot.AbilitySet) {
            if (!move || !move->Form || move->StoredLevel() >= move->Form->MaxLevel()) continue;
            canGrow = true;
            const int level = move->StoredLevel();
            isThere = StepTowards(bot, forMoves, [&] { move->SetAbilityLevel(level + 1); }, [&] { move->SetAbilityLevel(level); });
            if (isThere) break;
        }
    }
    while (bot.Talent() < talent && !bot.IsMaxLevel()) {
        const int64_t xp = bot.Xp;
        const auto rise = [&] { bot.SetWrestlerLevel(bot.Level() + 1, bot.AILevel); };
        if (StepTowards(bot, float(talent), rise, [&] { bot.Xp = xp; }) || bot.Xp == xp) break;
    }
}

Ptr<GameStateData> FightCard::BuildGameStateData(const QuestData& quest) const
{
    const List<Ptr<QuestData>> quests = Matches();
    const int place = quests.FindIndex([&](const Ptr<QuestData>& one) { return one->ID == quest.ID; });
    const Team* bots = Opponents.Find(quest.ID);
    if (place < 0 || !bots || bots->empty()) return nullptr;
    const auto state = New<GameStateData>();
    state->OpponentWrestler = (*bots)[0];
    for (size_t i = 0; i < std::min(bots->size(), state->OpponentWrestlers.size()); ++i) {
        const Ptr<WrestlerItem>& bot = (*bots)[i];
        bot->HPRemainPerc = GetOpponentHealthPercentageRemaining(quest.ID, bot->Form->SSGroup()->ID);
        bot->CurrentHP = ToInt(RoundHalfEven(bot->HPRemainPerc * bot->HP()));
        state->OpponentWrestlers[i] = bot;
    }
    state->SetFightCardBattleMode(true);
    state->CurrentActiveQuest = quests[size_t(place)];
    if (place + 1 < quests.Count()) state->NextQuests.Add(quests[size_t(place) + 1]);
    return state;
}

void FightCard::SetOpponentHealth(std::string_view questID, const std::string& opponentID, float percent)
{
    List<MatchHealth>& bots = m_health.Make(questID);
    const int known = bots.FindIndex([&](const MatchHealth& one) { return one.WrestlerID == opponentID; });
    if (known < 0) bots.Add({opponentID, percent});
    else bots[size_t(known)].PercentRemaining = percent;
}

float FightCard::GetOpponentHealthPercentageRemaining(std::string_view questID, std::string_view groupID) const
{
    for (const MatchHealth& one : m_health.Get(questID)) {
        const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(one.WrestlerID);
        if (row && row->SSGroup() && row->SSGroup()->ID == groupID) return one.PercentRemaining;
    }
    return 1;
}

void FightCard::RecordPlayerVictory(std::string_view questID, const Team& superstars)
{
    if (!VictoriousSuperStars.Contains(questID)) VictoriousSuperStars.Set(std::string(questID), superstars);
}

// ---- Progress and prizes

int FightCard::GetNextUnlockedQuestIndex() const
{
    int next = 0, place = 0;
    for (const Ptr<QuestData>& quest : Matches()) {
        int stars = 0;
        if (Progress().GetQuestStarCount(Difficulty, quest, stars)) next = stars > 0 ? place + 1 : place;
        ++place;
    }
    return next;
}

int FightCard::GetProgressQuest() const
{
    int last = 0, place = 0;
    for (const Ptr<QuestData>& quest : Matches()) {
        int stars = 0;
        ++place;
        if (Progress().GetQuestStarCount(Difficulty, quest, stars) && stars > 0) last = place;
    }
    return last;
}

static int FindPlaceOfTier(const List<Ptr<FightCardRewardsData>>& tiers, int talent)
{
    return tiers.FindIndex([&](const Ptr<FightCardRewardsData>& tier) { return tier->MinTalent <= talent && talent <= tier->MaxTalent; });
}

Ptr<FightCardRewardsData> FightCard::FindTier(int talent) const
{
    const int tier = FindPlaceOfTier(Rewards, talent);
    return tier < 0 ? nullptr : Rewards[size_t(tier)];
}
Ptr<FightCardRewardsData> FightCard::GetRewardTier() const { return FindTier(GetTotalTalent()); }
int FightCard::GetCurrentTier() const { return std::max(FindPlaceOfTier(Rewards, GetTotalTalent()), 0) + 1; }

std::string FightCard::GetRewardOfQuest(std::string_view questID) const
{
    const Ptr<FightCardRewardsData> tier = GetRewardTier();
    const int place = Matches().FindIndex([&](const Ptr<QuestData>& quest) { return quest->ID == questID; });
    if (!tier || place < 0 || place >= tier->Items.Count()) return {};
    return tier->Items[size_t(place)].stringID;
}

bool FightCard::CheckAvailability() const { return FightCardManager::CheckFightCardAvailability(*Data); }
bool FightCard::HasEnded() const { return !CheckAvailability() || (m_end > 0 && TFUtils::ServerTimeUtc().ToUnix() > m_end); }
int64_t FightCard::GetTimeRemaining() const { return FightCardDataManager::TimeUntilFightCardEnd(Data); }
std::string FightCard::DescribeTimeLeft() const
{
    if (HasEnded()) return ZQXLocalization::Get("!!ENDED");
    const int64_t left = GetTimeRemaining();
    return left > 0 ? PlayerInfoScript::BuildSeasonDaysString(left) : ZQXLocalization::Get("!!CARD_ALWAYS_OPEN");
}

Ptr<QuestData> FightCard::GetICSSTour() const
{
    const int place = GetCSSTourIndex();
    return place < 0 ? nullptr : Matches()[size_t(place)];
}
int FightCard::GetCSSTourIndex() const
{
    return Matches().FindIndex([](const Ptr<QuestData>& quest) { return bool(quest->GetCSSTourData()); });
}
