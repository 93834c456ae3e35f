/*
 * Shows the moment in which the player has reached a new league, and decides when it may appear.
 * Server events lead through WaitForHome to CelebrateAtHome, which waits until the home screen is
 * at rest and then calls Celebrate to queue the screen. There the rewards pop in first, one tap on
 * the button swaps them for what the league opens, and the next tap closes the screen, with an
 * offer to follow if there is one. The league stored under kCelebrated ties the two halves
 * together: this code only raises it, and CelebrateAtHome shows nothing for a league at or below
 * it.
 */
#include "events/league/LeagueUpRewardController.h"

#include "app/home/MainMenuStackRoot.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "events/league/LeagueFeatureTile_r42.h"
#include "events/league/LeagueHub_r42.h"
#include "events/league/LeagueOpenings.h"
#include "events/league/LeagueTabController_r42.h"
#include "events/league/PlayerLeagueData.h"
#include "events/SeasonEvents.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "store/StoreRequests.h"
#include "ui/PlaySound.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

static const ScreenFacts s_facts(
    "frontEnd_league_up_moment", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(LeagueUpRewardController)
{
    TEMPLATE("Prefabs/frontEnd_league_up_moment");
    FIELDS(leagueRankText, leagueUpRankText, featureTile, rewardTile, featureUnlockContainer, rewardContainer, textNoFeatureUnlock,
        rewardGroup, featureGroup, revealLeagueAnimator, leagueIcon, leagueIconSprite, leagueIconSpriteNew)
    OPERATIONS(SwapLeagueRank)
    BUTTONS(OnClickRevealFeature)
}

static RoutineHandle s_waiting; // for the home

// The last league that was celebrated, on whatever phone.
static constexpr const char* kCelebrated = "Celebrated_League";

// Never lowers the stored league: with 6 stored, a call with 5 returns before SetExperience and
// spares the save.
static void NoteCelebrated(int league)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    if (player.GetAccumulatedExperience(kCelebrated) >= league) return;
    player.SetExperience(kCelebrated, league);
    PlayerInfoScript::Instance()->SaveLK();
}

void LeagueUpRewardController::Celebrate(const Ref<LeagueHub_r42>& hub)
{
    s_waiting.Stop(); // the league of now counts
    // Stored when the screen is queued, not when it closes, so that WaitIfUncelebrated does not
    // start another round for the same league.
    NoteCelebrated(PlayerInfoScript::League().CurrentLeagueLevel());
    UIManager::Instance()->QueuePush("frontEnd_league_up_moment", New<ScreenInfo>(hub ? ScreenInfo{{"leagueHub", hub}} : ScreenInfo()));
    const Ptr<PlayerLeagueData>& league = PlayerInfoScript::League().currentPlayerLeague->Form;
    // Asked for now because OnClickEnd will want to know whether the league has its one-time
    // offer.
    if (league && !league->OneTimeOfferID.empty()) Multiplayer::ExecuteWithBlocking(Multiplayer::GetOffers());
}

// Until the server has told it, everybody seems to be in the first one.
static bool IsLeagueKnown()
{
    // A time below 0 marks a local copy that must be replaced;
    // PlayerLaurelRewardEventManager::UpdateDataFromLocal sets -1 when its track is not in the
    // table.
    const bool isOnItsWay = SpindleStartUpScene::HasInstance() && SpindleStartUpScene::Instance()->ShouldWaitForLeagueData;
    return !isOnItsWay && PlayerInfoScript::League().LocalLastUpdatedTime() >= 0;
}

static bool IsHomeFree()
{
    return MainMenuStackRoot::isTop() && UIManager::Instance()->IsIdle() && !InputLock::IsLocked() &&
           !PlayerInfoScript::State().ActiveTutorialState && IsLeagueKnown();
}

static int64_t SecondsSinceReached(int league)
{
    return TFUtils::EpochTime() - PlayerInfoScript::League().leagueUpHistoryDict.Get(std::to_string(league));
}

// Who rises in a battle, or on any other page than that of the leagues, celebrates as soon as he rests at home: after a match it may
// only be on the way back to the map, which would cover the moment. If his phone dies before that, he does so after the next start.
static Routine CelebrateAtHome()
{
    constexpr int64_t kStillNews = 3 * 24 * 3600; // s
    // Home must be free twice, a second apart: if a screen comes up or a tutorial starts within
    // that second, the wait begins anew.
    do {
        co_await Until(IsHomeFree);
        co_await Seconds(1);
    } while (!IsHomeFree());
    // Read only after the wait, so that a rise to 5 and then to 6 in the meantime ends in one
    // celebration, that of 6.
    const int league = PlayerInfoScript::League().CurrentLeagueLevel();
    const int64_t celebrated = PlayerInfoScript::Player().GetAccumulatedExperience(kCelebrated);
    // With 0 stored there is nothing to compare with, so league 7 is merely noted. With 6 stored,
    // league 7 is shown if it was reached less than 259200 s ago, and otherwise noted without a
    // screen.
    if (celebrated > 0 && celebrated < league && SecondsSinceReached(league) < kStillNews) LeagueUpRewardController::Celebrate();
    else NoteCelebrated(league);
}

static void WaitForHome()
{
    // Several events can ask for this, but one waiting routine is enough, as it reads the league
    // at its end. It runs on ICMultiplayer and so does not depend on a screen that may close.
    if (!s_waiting) s_waiting = ICMultiplayer::Instance()->StartRoutine(CelebrateAtHome());
}
static void WaitIfUncelebrated()
{
    if (!PlayerInfoScript::HasInstance()) return; // the answer comes later than its player has left
    if (PlayerInfoScript::Player().GetAccumulatedExperience(kCelebrated) < PlayerInfoScript::League().CurrentLeagueLevel()) WaitForHome();
}

// A rise reported 300 s or more after it happened does not count here, but WaitIfUncelebrated can
// still pick it up from the stored league.
static bool IsToBeCelebratedAtHome(int league)
{
    constexpr int64_t kJustNow = 300; // s
    const Ref<LeagueHub_r42> hub = FindOnStack<LeagueHub_r42>();
    const bool isOnPage = hub && hub->GetComponentBelow<LeagueTabController_r42>(); // which celebrates by itself
    return !isOnPage && SecondsSinceReached(league) < kJustNow;
}

// Registers the handlers while static objects are initialised; the variable exists only for that
// side effect.
static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer&) {
    ICMultiplayerEvent::onLeagueDataUpdated += &WaitIfUncelebrated;
    ICMultiplayerEvent::onLeagueDataIsNotUpdated += &WaitIfUncelebrated;
    ICMultiplayerEvent::onLeagueUp += [](int league) {
        if (!IsToBeCelebratedAtHome(league)) return;
        // Gives CelebrateAtHome a record that it accepts: with nothing stored, a rise to 5 stores
        // 4, and 0 < 4 < 5 holds. A record of 4 or more stays as it is.
        NoteCelebrated(league - 1);
        WaitForHome();
    };
});

static bool IsTransition(int league)
{
    return MiscParams::Instance().LeagueTransitionLevel == league;
} // from there on leagues look otherwise

// The hub is read from info before the base call takes info away by move. Both flags go down so
// that the first tap reveals and the second ends.
Routine LeagueUpRewardController::PushRoutine(Ptr<ScreenInfo> info)
{
    leagueHub = info ? info->TryGet<Ref<LeagueHub_r42>>("leagueHub") : nullptr;
    isRevealdFeature = m_isEnding = false;
    if (const Ptr<PlayerLeagueData>& league = PlayerInfoScript::League().currentPlayerLeague->Form) Populate(*league);
    return UIScreen::PushRoutine(std::move(info));
}

void LeagueUpRewardController::Back()
{
    if (m_isEnding) UIScreen::Back();
}

// ---- First the league and its rewards

void LeagueUpRewardController::Populate(const PlayerLeagueData& league)
{
    achievedLeagueRank = league.Level;
    Write(leagueUpRankText, ZQXLocalization::Fill("!!R42_RANK_UPTO", league.Level));
    // If the transition level were 10, league 9 would show the old sprite and league 11 the new
    // one. League 10 itself starts with the old one, which SwapLeagueRank replaces during the
    // animation.
    leagueIcon->SetSprite(league.Level > MiscParams::Instance().LeagueTransitionLevel ? leagueIconSpriteNew : leagueIconSprite);
    revealLeagueAnimator->Play(IsTransition(league.Level) ? "AN_GN_RG_LeagueTransitionStep1_01" : "AN_GN_RG_LeagueUpStep1_02");
    PlaySound(IsTransition(league.Level) ? "Sounds/Cheer" : "Sounds/LevelUp");
    // On a rise to 5 this shows 4 until SwapLeagueRank writes the 5. If the table has no league
    // below, the text is left alone.
    if (PlayerLeagueDataManager::Instance().ContainsKey(std::to_string(league.Level - 1))) Write(leagueRankText, Grouped(league.Level - 1));

    Switch(rewardGroup, true);
    Switch(featureGroup, false);
    Empty(rewardContainer);
    Empty(featureUnlockContainer);
    listReward.clear();
    listFeature.clear();
    for (const Ptr<RewardEntry>& reward : league.GetLeagueRewardEntries()) {
        const Ref<LeagueFeatureTile_r42> tile = Instantiate(rewardTile, rewardContainer);
        tile->GetComponentBelow<RewardTileScript>(Inactive::Include)->Populate(reward);
        // Filled first and then switched off; CR_RevealIteam switches the tiles on one after the
        // other.
        Switch(tile, false);
        listReward.Add(tile);
    }
    constexpr float kInterval = 0.1f, kAfterTheLeague = 2;
    // Must come after the loop, because the routine gets a copy of the list as it is now. The
    // tiles appear after about 2 s, 2.1 s, 2.2 s and so on.
    m_revealing =
        StartRoutine(CR_RevealIteam(listReward, kInterval, kAfterTheLeague, "AN_GN_RG_RewardPopIn_01", [] { PlaySound("Sounds/Reveal"); }));
    // Prepared in the hidden group for OnClickRevealFeature. Chapters are added first and
    // therefore pop in before the features.
    for (const LeagueOpening& opening : LeagueOpening::Chapters(league.Level)) AddFeatureItem(opening);
    for (const LeagueOpening& opening : LeagueOpening::Features(league.Level)) AddFeatureItem(opening);
}

void LeagueUpRewardController::SwapLeagueRank()
{
    Write(leagueRankText, Grouped(achievedLeagueRank));
    if (IsTransition(achievedLeagueRank)) leagueIcon->SetSprite(leagueIconSpriteNew);
}

void LeagueUpRewardController::AddFeatureItem(const LeagueOpening& opening)
{
    const Ref<LeagueFeatureTile_r42> tile = Instantiate(featureTile, featureUnlockContainer);
    tile->Show(opening);
    Switch(tile, false);
    listFeature.Add(tile);
}

// The parameters are values because the routine lives on after the call: a reference to a
// temporary, such as the state name, would dangle. The callback runs once, after the delay and
// even for an empty list, which TellFeatures relies on.
Routine LeagueUpRewardController::CR_RevealIteam(Tiles tiles, float interval, float delay, std::string state, Callback<> before)
{
    if (delay > 0) co_await Seconds(delay);
    if (before) before();
    for (const Ref<LeagueFeatureTile_r42>& tile : tiles) {
        if (!tile) continue;
        Switch(tile, true);
        if (tile->animator) tile->animator->Play(state);
        co_await Seconds(interval);
    }
}

// ---- Then what it opens

void LeagueUpRewardController::OnClickRevealFeature()
{
    // One button serves both steps: exchange returns the old value, false on the first tap and
    // true on the next, which goes on to OnClickEnd.
    if (std::exchange(isRevealdFeature, true)) return OnClickEnd();
    // The tap may come while rewards are still popping in. Their routine would otherwise run on
    // beside the new one, with no handle left to stop it.
    m_revealing.Stop();
    Switch(rewardGroup, false);
    Switch(featureGroup, true);
    revealLeagueAnimator->Play(IsTransition(achievedLeagueRank) ? "AN_GN_RG_LeagueTransitionStep2_01" : "AN_GN_RG_LeagueUpStep2_02");
    PlaySound("Sounds/Reveal");
    m_revealing =
        StartRoutine(CR_RevealIteam(listFeature, 0.1f, 0, "AN_GN_RG_FeaturePopIn_01", Bind(this, &LeagueUpRewardController::TellFeatures)));
}
// With an empty list no tile would pop in, so the text fills the gap.
void LeagueUpRewardController::TellFeatures() { Switch(textNoFeatureUnlock, listFeature.empty()); }

void LeagueUpRewardController::OnClickEnd()
{
    // Keeps a further tap from closing the screens or queueing the offer a second time. From here
    // on Back passes requests through.
    if (std::exchange(m_isEnding, true)) return;
    const Ptr<PlayerLeagueData>& league = PlayerInfoScript::League().currentPlayerLeague->Form;
    const bool hasOffer = league && league->GetLeagueUpOnetimeOffer();
    List<Ref<UIScreen>> screens = {this};
    // Without an offer the hub closes together with this screen. With one it stays below and is
    // handed to the offer's screen, which closes it later.
    if (leagueHub && !hasOffer) {
        leagueHub->isLeagueUp = false;
        screens.Add(leagueHub);
    }
    UIManager::Instance()->CloseTheseScreens(screens);
    if (hasOffer)
        UIManager::Instance()->QueuePush(
            "frontEnd_league_up_onetime_offer", New<ScreenInfo>(leagueHub ? ScreenInfo{{"leagueHub", leagueHub}} : ScreenInfo()));
}
