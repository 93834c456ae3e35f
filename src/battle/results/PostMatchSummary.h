#pragma once
#include "battle/results/PostMatchFlowCommand.h"
#include "battle/results/PostMatchReveal.h"
#include "battle/results/PostMatchRewardScrollerTile.h"
#include "battle/results/PostMatchSteps.h"
#include "engine/core/List.h"

class FigurePicture;
class PlayerState;
class PostMatchSummaryDefeat;
class PostMatchSummaryVictory;
class QuestData;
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

    // --- PostMatchSummary: the sequences, and what they share
    Reveal Create(Panel& panel) override;
    void CreateSummaryVictory();
    void CreateSummaryDefeat();
    static void DeactivateSuperstarPortraits(const Portraits& portraits);
    static void ActivateAndSetSuperstarPortrait(
        const Portraits& portraits, int index, const Ptr<WrestlerItem>& wrestler, const std::string& move = "Idle");
    static bool isInjured(const Ptr<PlayerState>& fighter);
    void SetHealth(const Ref<Image>& bar, const Ref<Text>& label, const Ptr<PlayerState>& fighter, bool showMatchStartHP);

    // --- PostMatchVictories, PostMatchDefeats: who is shown
    void PopulateTheRoadSuperstars();
    void PopulateFightCardSuperstars();
    void PopulateVSSuperstars();
    void PopulateDefeatSuperstars();
    void PopulateDefeatQuote();
    void PopulateFightCardDefeat();

    // --- PostMatchRewardRows: the strip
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
    void SetDefaultScrollerPosition();
    void TryShowLevelUpPopup();

    // Parts of the template
    Ref<SceneObject> VictoryPrefabRoot, DefeatPrefabRoot, rewardsGrid, rewardScrollerPrizeTilePrefab;
    Ref<ScrollView> rewardsScrollRect;
    Ptr<Sprite> notorietyIcon, playerXpIcon, factionXpIcon, vscIcon;
    Portraits superStarPortraits, defeatedSuperStarPortraits;
    Color superStarDamagedTint, superStarInjuredTint;
    float pauseBeforeLevelUpPopup = 0, pauseAfterVictorySequencePt1 = 0.5f, pauseAfterVictorySequencePt2 = 1,
          pauseAfterDefeatSequencePt1 = 0.5f, pauseAfterDefeatSequencePt2 = 1, animateDefeatWrestlerTintDuration = 0.3f;
    float scrollSpeed = 0.75f, minimumScrollDuration = 2;
    Ref<UITweenController> summaryScrollShowTween, superstarBackgroundVictoryTween, superstarBackgroundDefeatTween,
        superstarShowOnLeftTween, superstarDefeatSequencePt1Tween, superstarDefeatSequencePt2Tween, superstarPlayerDefeatSequencePt1Tween,
        superstarPlayerDefeatSequencePt2Tween;

    Ref<PostMatchSummaryVictory> victoryScript; // both are made when they are needed
    Ref<PostMatchSummaryDefeat> defeatScript;
    Ref<Panel> postMatchControllerR16;

private:
    using Step = PostMatchSteps::Step;
    using Fill = void (PostMatchSummary::*)();

    void AddRow(std::string_view caption, const Ptr<RewardEntry>& reward, bool showsShadow = false);
    void AddRow(std::string_view caption, const Ptr<Sprite>& icon, const std::string& amount, std::string_view tooltip);
    void AddVictoryRewards(const Reveal& reveal, bool isTicketed, Fill superstars);
    Reveal CreateTheRoadVictorySummary();
    Reveal CreateFightCardVictorySummary();
    Reveal CreateVSVictorySummary();
    Reveal CreateTicketedEventVictorySummary();
    Reveal CreateDefeatSummary();
    void AddButtons(const Reveal& reveal); // every summary ends with a way out
    Step AnimateTints();
    Routine AnimateDefeatWrestlerTint(int portrait);
    void SetDefeatWrestlerTint(int portrait);
    Routine ScrollStrip();
};
