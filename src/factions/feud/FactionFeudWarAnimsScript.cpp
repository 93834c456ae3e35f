#include "factions/feud/FactionFeudWarAnimsScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Guard.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudMemberLineupTileScript.h"
#include "factions/feud/FeudPrizes.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Anims = FactionFeudWarAnimsScript;

static const ScreenFacts s_announcementFacts(Anims::templateName, {.barWhenLeft = TitleBarStays::WhenScreenComes});

DESCRIBE(FactionFeudWarAnimsScript)
{
    TEMPLATE("Prefabs/frontEnd_factionFeud_warAnims");
    FIELDS(val_Title, val_TrophyPlace, val_TrophyDesc, val_Timer, factionName, allyFactionName, oppFactionName, allyScore, oppScore)
    FIELDS(factionIcon, allyFactionIcon, oppFactionIcon, TophyArt, tug, allyTilePrefab, oppTilePrefab, rewardTilePrefab)
    FIELDS(versus, scores, members, faction, rewardsBlock, rewardList, tapToContinue, timer)
    FIELDS(factionFacts, allyFacts, oppFacts, val_TotalWarScore, rewardsInMail)
    BUTTONS(OnClickTap)
}

// ---- What has to be told

bool Anims::Show(WarAnimModes mode, const std::string& id)
{
    UIManager::Instance()->QueuePush(templateName, New<ScreenInfo>(ScreenInfo{{"warAnimMode", mode}, {"id", id}}));
    return true;
}

// The next feud may be announced already when the player comes back.
bool Anims::ShowEndOfFeud()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    const bool isOver = feuds.curState() == FactionFeudManager::Inactive;
    if (!isOver && feuds.curState() != FactionFeudManager::Upcoming) return false;
    const Ptr<FactionFeudData>& feud = isOver && feuds.curFactionFeud ? feuds.curFactionFeud : feuds.prevFactionFeud;
    if (!feud || !feuds.IsSettled(*feud) || feuds.curFactionFeudLeaderBoard.empty() || FeudPrizes::OwnRank() < 1 ||
        feuds.HasSeenFeudEndAnim(feud->ID))
        return false;
    return Show(WarAnimModes::END_OF_FEUD, feud->ID);
}

static void MarkAsTold(Anims::WarAnimModes mode, const std::string& id)
{
    FactionFeudManager& feuds = *FactionFeudManager::Instance();
    if (id.empty()) return;
    switch (mode) {
    case Anims::WarAnimModes::OPPONENT_FOUND: feuds.ShowBrawlMatchMakeAnim(id); break;
    case Anims::WarAnimModes::END_OF_BRAWL: feuds.ShowEndBrawlAnim(id); break;
    case Anims::WarAnimModes::END_OF_FEUD: feuds.ShowFeudEndAnim(id); break;
    }
    PlayerInfoScript::Instance()->SaveLK();
}

// ---- The course of it

Routine Anims::PushRoutine(Ptr<ScreenInfo> info)
{
    animMode = info ? info->TryGet<WarAnimModes>("warAnimMode") : WarAnimModes::OPPONENT_FOUND;
    m_mayGo = false;
    MarkAsTold(animMode, info ? info->TryGet<std::string>("id") : "");
    for (const Ref<SceneObject>& part : {versus, scores, members, faction, rewardsBlock, tapToContinue, timer}) Switch(part, false);
    Write(val_TrophyPlace, "");
    Write(val_TotalWarScore, "");
    Empty(members);
    Empty(rewardList);
    co_await UIScreen::PushRoutine(info);
}
void Anims::PostPush()
{
    UIScreen::PostPush();
    StartRoutine(Tell());
}

Routine Anims::Tell()
{
    switch (animMode) {
    case WarAnimModes::OPPONENT_FOUND: co_await TellOfOpponent(); break;
    case WarAnimModes::END_OF_BRAWL: co_await TellOfBrawl(); break;
    case WarAnimModes::END_OF_FEUD: co_await TellOfFeud(); break;
    }
    m_mayGo = true;
    Switch(tapToContinue, true);
}

void Anims::OnClickTap()
{
    m_isTapped = true;
    if (m_mayGo && !IsClosing()) CloseScreen();
}

static void ShowSide(const Ref<Text>& name, const Ref<Image>& icon, const std::string& factionName, const Ptr<Sprite>& emblem)
{
    name->SetText(Text::Literal(factionName));
    if (emblem) icon->SetSprite(emblem);
}
static std::string DescribeTotal(int64_t score)
{
    return ZQXLocalization::Fill("!!FF_WHOLE_FEUD", ZQXLocalization::GetFormattedNumber(score));
}
void Anims::ShowTeams(const FactionFeudMatchup& own, const FactionFeudMatchup& others)
{
    ShowSide(allyFactionName, allyFactionIcon, own.factionName, AllianceLogoDataManager::GetSelfSprite());
    ShowSide(oppFactionName, oppFactionIcon, others.factionName, AllianceLogoDataManager::GetSprite(others.factionLogo));
    for (const auto& [facts, team] : {std::pair(allyFacts, &own), {oppFacts, &others}})
        facts->SetText(ZQXLocalization::Fill("!!FF_RANK_MEMBERS", team->factionCount, team->factionLevel) +
                       (animMode == WarAnimModes::END_OF_BRAWL ? "\n" + DescribeTotal(team->factionWarScore) : ""));
    Switch(versus, true);
}

// The best first, one after the other.
Routine Anims::ShowMembers(Ptr<FactionFeudMatchup> team, bool isAlly)
{
    Empty(members);
    members->GetComponent<RectTransform>()->SetAnchoredPosition({0, animMode == WarAnimModes::OPPONENT_FOUND ? -560.0f : -690.0f});
    Switch(members, true);
    List<Ptr<FactionFeudMember>> best;
    for (const Ptr<FactionFeudMember>& member : team->members)
        if (member) best.Add(member);
    StableSort(best, [](const auto& a, const auto& b) { return a->warBrawlScore > b->warBrawlScore; });
    for (const Ptr<FactionFeudMember>& member : best) {
        const auto tile = Instantiate(isAlly ? allyTilePrefab : oppTilePrefab, members)->GetComponent<FactionFeudMemberLineupTileScript>();
        const bool hasScore = animMode == WarAnimModes::END_OF_BRAWL;
        tile->Populate(member, {.isAlly = isAlly, .showsStats = !hasScore, .isAnnouncementOnly = true});
        tile->PopIn();
        if (hasScore) tile->StartRoutine(tile->ContentSwapLoop());
        co_await RealSeconds(0.1);
    }
}

// Data that has gone meanwhile ends the announcement, which then can be left at once.
Routine Anims::TellOfOpponent()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    const Ptr<FactionFeudMatchup> own = feuds.curAllianceMatchup, others = feuds.curOpponentMatchup;
    val_Title->SetText(ZQXLocalization::Get("!!FF_OPP_FOUND"));
    if (!own || !others) co_return;
    PlaySound("Sounds/Bell");
    ShowTeams(*own, *others);
    Switch(timer, true);
    EverySecond(this, [](Anims& self) {
        const int64_t left = FactionFeudManager::Instance()->warTimeLeftInFeud();
        self.val_Timer->SetText(PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(left, 0)));
    });
    co_await RealSeconds(0.8);
    co_await ShowMembers(others, /*isAlly=*/false);
    co_await RealSeconds(0.3);
}

// First the others' fighters, until a tap, then the result and the own ones.
Routine Anims::TellOfBrawl()
{
    constexpr double kToLookAtRivals = 5; // s
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    const Ptr<FactionFeudMatchup> own = feuds.prevAllianceMatchup, others = feuds.prevOpponentMatchup;
    val_Title->SetText(ZQXLocalization::Get("!!FF_BRAWL_ENDED"));
    if (!own || !others) co_return;
    ShowTeams(*own, *others);
    co_await RealSeconds(0.6);
    co_await ShowMembers(others, /*isAlly=*/false);
    m_isTapped = false;
    const double end = Clock::Real() + kToLookAtRivals;
    co_await Until([this, end] { return m_isTapped || Clock::Real() >= end; });
    Switch(members, false);
    const int64_t ownScore = own->GetTotalCurrentBrawlScore(), otherScore = others->GetTotalCurrentBrawlScore();
    Switch(scores, true);
    allyScore->SetText(ZQXLocalization::GetFormattedNumber(ownScore));
    oppScore->SetText(ZQXLocalization::GetFormattedNumber(otherScore));
    tug->SetValueSilently(0.5f);
    const float share = ownScore + otherScore > 0 ? float(double(ownScore) / double(ownScore + otherScore)) : 0.5f;
    co_await Tween::Slide(tug, std::clamp(share, 0.12f, 0.88f), 0.8f).InRealTime();
    PlaySound(ownScore >= otherScore ? "Sounds/Cheer" : "Sounds/Groan");
    val_TrophyPlace->SetText(ownScore == otherScore ? ZQXLocalization::Get("!!FF_BRAWL_DRAW")
                                                    : ZQXLocalization::Fill("!!FF_BRAWL_WINNER",
                                                          Text::Literal(ownScore > otherScore ? own->factionName : others->factionName)));
    int64_t total = 0; // of these members in the whole feud
    for (const Ptr<FactionFeudMember>& member : own->members) total += member ? member->warScore : 0;
    Write(val_TotalWarScore, ZQXLocalization::Fill("!!FF_TEAM_TOTAL", ZQXLocalization::GetFormattedNumber(total)));
    co_await ShowMembers(own, /*isAlly=*/true);
    co_await RealSeconds(0.3);
}

static List<Ptr<RewardEntry>> PrizesOfPlayer(const FeudPrizes::Tier& place)
{
    const auto& told = FactionFeudManager::Instance()->prevFeudRewards;
    if (!told) return place.rewards;
    List<Ptr<RewardEntry>> own;
    for (const std::string& reward : *told) Guarded("a feud's prize", [&] { own.Add(New<RewardEntry>(reward)); });
    return own;
}

Routine Anims::TellOfFeud()
{
    const int rank = FeudPrizes::OwnRank(), tier = FeudPrizes::TierOf(rank);
    val_Title->SetText(ZQXLocalization::Get("!!FF_FEUD_OVER"));
    if (rank < 1 || !AllianceManager::IsInFaction()) co_return;
    ShowSide(factionName, factionIcon, AllianceManager::Instance()->PlayerAlliance->Name, AllianceLogoDataManager::GetSelfSprite());
    factionFacts->SetText(DescribeTotal(FeudPrizes::OwnRow()->score));
    Switch(faction, true);
    const FeudPrizes::Tier prize = tier < 0 ? FeudPrizes::Tier() : FeudPrizes::Tiers()[size_t(tier)];
    Switch(TophyArt, !prize.trophyArt.empty());
    if (!prize.trophyArt.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(prize.trophyArt, TophyArt);
    PlaySound(prize.trophyArt.empty() ? "Sounds/Cheer" : "Sounds/RevealTop");
    co_await RealSeconds(0.6);
    val_TrophyPlace->SetText(ZQXLocalization::GetOrdinalNumber(rank) + " " + ZQXLocalization::Get("!!FF_NTH_PLACE"));
    if (tier < 0) co_return;
    co_await RealSeconds(0.4);
    const List<Ptr<RewardEntry>> rewards = PrizesOfPlayer(prize);
    const char* words = rewards.empty() ? "!!FF_PRIZES_FOR_FIGHTERS" : "!!FF_PRIZES_ON_THE_WAY";
    Write(val_TrophyDesc, rewards.empty() || prize.boosts.empty() ? ZQXLocalization::Get(words) : prize.boosts);
    Switch(rewardsBlock, true);
    Switch(rewardsInMail, !rewards.empty());
    for (const Ptr<RewardEntry>& reward : rewards) {
        Instantiate(rewardTilePrefab, rewardList)->GetComponentBelow<RewardTileScript>(Inactive::Include)->Populate(reward);
        co_await RealSeconds(0.1);
    }
    co_await RealSeconds(0.3);
}
