#pragma once
#include "battle/results/PostMatchFlowCommand.h"
#include "battle/results/PostMatchReveal.h"
#include "battle/results/PostMatchRewardScrollerTile.h"
#include "core/commands/Steps.h"
#include "engine/core/List.h"

class FBAccoladeSlot_R55;
class FactionFeudMatchup;
class FigurePicture;
class MilestonePostMatchController_R55;
class PlayerState;
class PostMatchSummaryDefeat;
class PostMatchSummaryVictory;
class ScrollView;

// The end of every presentation after a match: all rewards in a strip, and who comes next, or who has won.
//
// A source file for each topic: the headings below are their names.
class PostMatchSummary : public PostMatchReveal {
    COMPONENT(PostMatchSummary, PostMatchReveal)
public:
    using Panel = PostMatchController_r16;
    using Reveal = Ptr<PostMatchRevealCommand>;
    using Portraits = List<Ref<FigurePicture>>;

    // ---- PostMatchSummary: what the sequences share
    Reveal Create(Panel& panel) override;
    void CreateSummaryVictory();
    void CreateSummaryDefeat();
    static void DeactivateSuperstarPortraits(const Portraits& portraits);
    static void ActivateAndSetSuperstarPortrait(
        const Portraits& portraits, int index, const Ptr<WrestlerItem>& wrestler, const std::string& move = "Idle");
    static bool isInjured(const Ptr<PlayerState>& fighter);
    void SetHealth(const Ref<Image>& bar, const Ref<Text>& label, const Ptr<PlayerState>& fighter, bool showMatchStartHP);
    static void ShowFactionLogo(const Ref<Image>& place, const Ptr<Sprite>& logo); // none hides the place
    static int64_t GetBrawlScore(const Ptr<FactionFeudMatchup>& team);             // of all its members

    // ---- PostMatchVictories
    void PopulateTheRoadSuperstars();
    void PopulateFightCardSuperstars();
    void PopulateBothSides(); // of a match against people: the beaten one sinks
    void PopulateVSSuperstars();
    void PopulateInvasionSuperstars();
    void PopulateFactionFeudSuperstars();

    // ---- PostMatchDefeats
    void PopulateDefeatSuperstars();
    void PopulateDefeatedFactionBossSuperstars();
    void PopulateDefeatQuote();
    void PopulateAdvice();
    void ShowDefeatProgress(); // against a faction's boss
    void PopulateFightCardDefeat();
    void PopulateInvasionDefeat();
    void PopulateFactionFeudDefeat();

    // ---- PostMatchRewardRows: the strip
    Ref<PostMatchRewardScrollerTile> InstantiateRewardScrollerPrizeTile();
    void PopulateSingleItem();
    void PopulateCSSReward();
    void PopulateMentorReward(bool isSpacey);
    void PopulateLootBoxes(bool isTicketedEventR46);
    void PopulatePlayerXP();
    void PopulateFactionXP();
    void PopulateBattleRewardCurrencyR46();
    void PopulateBattleRewardCurrencyByEnforcer();
    void PopulateOneTimeRewardR46();
    Ptr<Sprite> GetScoreIcon() const; // of the mode; may be none
    void SetDefaultScrollerPosition();
    void TryShowLevelUpPopup();

    // ---- PostMatchExtras: what only some modes show
    void PopulateBattleScoreSummary(bool isWin);
    void PopulateTotalInvasionScore();
    void ShowBeatenBoss();
    void ShowNoRewardText();
    void PopulatePostMatchAccolade();
    void PopulatePostMatchQOLProgress(); // the bar of milestones

    // Parts of the template
    Ref<SceneObject> VictoryPrefabRoot, DefeatPrefabRoot, rewardsGrid, rewardScrollerPrizeTilePrefab;
    Ref<ScrollView> rewardsScrollRect;
    Ptr<Sprite> notorietyIcon, playerXpIcon, factionXpIcon, vscIcon, warScoreIcon, invasionPointIcon, bossLeaderBoardScoreIcon;
    Portraits superStarPortraits, defeatedSuperStarPortraits;
    Portraits factionBossSuperStarPortraits, factionBossBossPortraits;
    Ref<FigurePicture> beatenBoss;
    Ref<SceneObject> normalSSPortraitRoot, factionBossSSRoot;
    Ref<Image> livingHealthBar, defeatedHealthBar; // of who won, and of the player's superstar
    Ref<Text> livingHealthLabel, defeatedHealthLabel;
    Color superStarDamagedTint, superStarInjuredTint;
    float pauseBeforeLevelUpPopup = 0, pauseAfterVictorySequencePt1 = 0.5f, pauseAfterVictorySequencePt2 = 1,
          pauseAfterDefeatSequencePt1 = 0.5f, pauseAfterDefeatSequencePt2 = 1, animateHealthDuration = 0.5f, pauseAfterAnimateHealth = 0.5f,
          animateDefeatWrestlerTintDuration = 0.3f;
    float scrollSpeed = 0.75f, minimumScrollDuration = 2;
    Ref<UITweenController> summaryScrollShowTween, superstarBackgroundDefeatTween, superstarShowOnLeftTween,
        superstarDefeatSequencePt1Tween, superstarDefeatSequencePt2Tween, superstarPlayerDefeatSequencePt1Tween,
        superstarPlayerDefeatSequencePt2Tween, woundingModuleShowLeftTween, woundingModuleShowRightTween, woundingModuleInjuredRightTween,
        newDefenderBarShowTween, invasionPointShowTween, fbSuperstarPlayerDefeatSequencePt1Tween, fbSuperstarPlayerDefeatSequencePt2Tween,
        fbAccoladeShowTween;
    Ref<Text> invasionPointText, fbNoRewardText;
    Ref<MilestonePostMatchController_R55> QoLProgress;
    List<Ref<FBAccoladeSlot_R55>> FbAccoladeSlot;

    Ref<PostMatchSummaryVictory> victoryScript; // both are made when they are needed
    Ref<PostMatchSummaryDefeat> defeatScript;
    Ref<Panel> postMatchControllerR16;

private:
    using Step = Commands::Steps::Step;

    Reveal CreateVictorySummary();
    Reveal CreateDefeatSummary();
    void AddReShow(const Reveal& reveal, const Ref<UITweenController>& tween, bool showsMentors);
    void AddButtons(const Reveal& reveal); // every summary ends with a way out

    void PopulateVictory();
    void AddSides(const Reveal& reveal, PostMatchFlow flow);

    void PopulateDefeat();
    void AddWounds(const Reveal& reveal);
    Step AnimateTints();
    Routine AnimateDefeatWrestlerTint(Ref<FigurePicture> portrait, Color tint);
    Routine AnimateHealth();
    Routine ShowDefeatOfMode();
    Routine CountTo(Ref<Text> label, int64_t from, int64_t to, float seconds);
    Routine AnimateDefeatNotoriety();
    Routine AnimateDefeatWarScore();
    Routine CheckShowDefeatMentorOnBottom(Ref<UITweenController> hidesFirst);

    void AddRow(std::string_view caption, const Ptr<RewardEntry>& reward, bool showsShadow = false);
    void AddRow(std::string_view caption, const Ptr<Sprite>& icon, const std::string& amount, const std::string& tooltip);
    void AddBossRow(std::string_view caption, const Ptr<RewardEntry>& reward); // counted: without any a text says why
    Routine ScrollStrip();

    int m_bossRewards = 0; // in the strip
};
