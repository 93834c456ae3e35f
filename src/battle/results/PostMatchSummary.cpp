#include "battle/results/PostMatchSummary.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchSummaryParts.h"
#include "battle/rules/PlayerState.h"
#include "campaign/map/NextQuest.h"
#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "social/InAppMessageManager.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/mentors/PostMatchMentorRevealItem.h"
#include "superstars/model/WrestlerItem.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using namespace PostMatchSteps;
using enum PostMatchFlow;

DESCRIBE(PostMatchSummary)
{
    FIELD(superStarPortraits).Size(3);
    FIELD(defeatedSuperStarPortraits).Size(3);
    FIELDS(VictoryPrefabRoot, DefeatPrefabRoot, rewardsGrid, rewardScrollerPrizeTilePrefab, rewardsScrollRect, summaryScrollShowTween,
        superStarDamagedTint)
    OPTIONAL_FIELDS(notorietyIcon, playerXpIcon, factionXpIcon, vscIcon, superStarInjuredTint, pauseBeforeLevelUpPopup,
        superstarBackgroundVictoryTween, superstarBackgroundDefeatTween, superstarShowOnLeftTween, superstarDefeatSequencePt1Tween,
        superstarDefeatSequencePt2Tween, superstarPlayerDefeatSequencePt1Tween, superstarPlayerDefeatSequencePt2Tween)
}

DESCRIBE(PostMatchSummaryVictory)
{
    FIELD(roadVictoryNames).Size(3);
    FIELD(roadVictoryTaglines).Size(3);
    FIELDS(roadVictorySpeechBubble, summaryRoadShowTween)
    OPTIONAL_FIELDS(vsVictorySSOppName, vsVictorySSOppNoteriety, vsVictorySSNoteriety, blitzVictoryNextUpName, blitzVictoryNextUpTagline,
        blitzVictoryNextFightNumber, blitzVictoryNextReward, nextBlitzPrizeSpawnPoint, summaryVSOppInfoShowTween, summaryBlitzShowTween)
}

DESCRIBE(PostMatchSummaryDefeat)
{
    FIELDS(quote, quoteName, quoteShowTween)
    OPTIONAL_FIELDS(blitzDefeatRewardName, blitzDefeatRewardSpawnPoint, defeatBlitzShowTween)
}

// ---- The sequences

PostMatchSummary::Reveal PostMatchSummary::Create(Panel& panel)
{
    postMatchControllerR16 = &panel;
    switch (panel.flowType) {
    case PostMatchTheRoadVictoryFLow: return CreateTheRoadVictorySummary();
    case PostMatchFightCardVictoryFlow: return CreateFightCardVictorySummary();
    case PostMatchVSVictoryFlow: return CreateVSVictorySummary();
    case PostMatchTicketedEventVictoryFlow: return CreateTicketedEventVictorySummary();
    default: return CreateDefeatSummary();
    }
}

static void TriggerWinMessages()
{
    if (!InAppMessageManager::HasInstance()) return;
    for (const char* placement : {"PVE_POSTMATCH", "PVE_POSTMATCH_WIN"})
        InAppMessageManager::Instance()->TriggerMessage(placement, ValueList{});
}

void PostMatchSummary::AddVictoryRewards(const Reveal& reveal, bool isTicketed, Fill superstars)
{
    reveal->Add(Act(Bind(this, [isTicketed, superstars](PostMatchSummary& self) {
        Empty(self.rewardsGrid);
        if (isTicketed) {
            self.PopulateBattleRewardCurrencyR46();
            self.PopulateBattleRewardCurrencyByEnforcer();
        }
        self.PopulateSingleItem();
        if (isTicketed) self.PopulateOneTimeRewardR46();
        self.PopulateCSSReward();
        self.PopulateMentorReward(true);
        self.PopulateLootBoxes(isTicketed);
        self.PopulatePlayerXP();
        self.PopulateFactionXP();
        if (superstars) (self.*superstars)();
        self.SetDefaultScrollerPosition();
    })));
    const Ref<PostMatchMentorRevealItem> mentors = postMatchControllerR16->GetReveal<PostMatchMentorRevealItem>();
    if (mentors && postMatchControllerR16->HasMentorBonus()) reveal->Add(mentors->Create(*postMatchControllerR16));
    else reveal->Add(Play(postMatchControllerR16->victoryReShowTween));
}

void PostMatchSummary::AddButtons(const Reveal& reveal)
{
    reveal->Add(Act(Bind(this, [](PostMatchSummary& self) {
        if (self.postMatchControllerR16) self.postMatchControllerR16->EnsureSummaryButtons();
    })));
}

PostMatchSummary::Reveal PostMatchSummary::CreateTheRoadVictorySummary()
{
    const auto reveal = New<PostMatchRevealCommand>();
    AddVictoryRewards(reveal, false, &PostMatchSummary::PopulateTheRoadSuperstars);
    const Step next = Together({Play(superstarShowOnLeftTween), Act(Bind(this, [](PostMatchSummary& self) {
                                    if (self.victoryScript) PlayTween(self.victoryScript->summaryRoadShowTween);
                                }))});
    reveal->Add(Together({Play(summaryScrollShowTween), Play(superstarBackgroundVictoryTween),
        When([] { return TutorialController::IsFTUEComplete(); }, next)}));
    AddButtons(reveal);
    reveal->Add(Act(Bind(this, &PostMatchSummary::TryShowLevelUpPopup), pauseBeforeLevelUpPopup));
    TriggerWinMessages();
    return reveal;
}

PostMatchSummary::Reveal PostMatchSummary::CreateFightCardVictorySummary()
{
    const auto reveal = New<PostMatchRevealCommand>();
    AddVictoryRewards(reveal, false, &PostMatchSummary::PopulateFightCardSuperstars);
    const Step next = Together({Play(superstarShowOnLeftTween), Act(Bind(this, [](PostMatchSummary& self) {
                                    if (self.victoryScript) PlayTween(self.victoryScript->summaryBlitzShowTween);
                                }))});
    reveal->Add(Together({Play(summaryScrollShowTween), Play(superstarBackgroundVictoryTween),
        When([] { return bool(GetNextQuest(PlayerInfoScript::State().CurrentActiveQuest)); }, next)}));
    AddButtons(reveal);
    reveal->Add(Act(Bind(this, &PostMatchSummary::TryShowLevelUpPopup), pauseBeforeLevelUpPopup));
    TriggerWinMessages();
    return reveal;
}

PostMatchSummary::Reveal PostMatchSummary::CreateVSVictorySummary()
{
    const auto reveal = New<PostMatchRevealCommand>();
    AddVictoryRewards(reveal, false, &PostMatchSummary::PopulateVSSuperstars);
    reveal->Add(Together({Play(summaryScrollShowTween), Play(superstarBackgroundVictoryTween), Play(superstarDefeatSequencePt1Tween),
        Act(Bind(this, [](PostMatchSummary& self) {
            if (self.victoryScript) PlayTween(self.victoryScript->summaryVSOppInfoShowTween);
        }))}));
    reveal->Add(Wait(pauseAfterVictorySequencePt1), true);
    reveal->Add(Play(superstarDefeatSequencePt2Tween));
    reveal->Add(Wait(pauseAfterVictorySequencePt2), true);
    AddButtons(reveal);
    reveal->Add(Act(Bind(this, &PostMatchSummary::TryShowLevelUpPopup), pauseBeforeLevelUpPopup));
    return reveal;
}

PostMatchSummary::Reveal PostMatchSummary::CreateTicketedEventVictorySummary()
{
    const auto reveal = New<PostMatchRevealCommand>();
    AddVictoryRewards(reveal, true, nullptr);
    reveal->Add(Play(summaryScrollShowTween));
    AddButtons(reveal);
    reveal->Add(Act(Bind(this, &PostMatchSummary::TryShowLevelUpPopup), pauseBeforeLevelUpPopup));
    TriggerWinMessages();
    return reveal;
}

// The winner speaks, and the player's superstars sink into the dark.
PostMatchSummary::Reveal PostMatchSummary::CreateDefeatSummary()
{
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(Act(Bind(this, [isFightCard = postMatchControllerR16->flowType == PostMatchFightCardDefeatFlow](PostMatchSummary& self) {
        self.PopulateDefeatSuperstars();
        self.PopulateDefeatQuote();
        if (isFightCard) self.PopulateFightCardDefeat();
    })));
    const Step opening = InOrder({Play(superstarPlayerDefeatSequencePt1Tween, 0.4f), Wait(pauseAfterDefeatSequencePt1)});
    const Step quote = Act(Bind(this,
                               [](PostMatchSummary& self) {
                                   if (self.defeatScript) PlayTween(self.defeatScript->quoteShowTween);
                               }),
        0.2f);
    reveal->Add(Together({Play(postMatchControllerR16->defeatReShowTween), Play(superstarBackgroundDefeatTween), quote, opening}), true);
    reveal->Add(AnimateTints());
    reveal->Add(Wait(pauseAfterDefeatSequencePt2), true);
    reveal->Add(Act(Bind(this, [](PostMatchSummary& self) {
        if (self.defeatScript && self.postMatchControllerR16->flowType == PostMatchFightCardDefeatFlow)
            PlayTween(self.defeatScript->defeatBlitzShowTween);
    })));
    AddButtons(reveal);
    return reveal;
}

PostMatchSummary::Step PostMatchSummary::AnimateTints()
{
    List<Step> together = {Play(superstarPlayerDefeatSequencePt2Tween)};
    for (int i = 0; i < superStarPortraits.Count(); ++i)
        together.Add(Walk(Bind(this, [i](PostMatchSummary& self) { return self.AnimateDefeatWrestlerTint(i); }),
            Bind(this, [i](PostMatchSummary& self) { self.SetDefeatWrestlerTint(i); })));
    return Together(std::move(together));
}

Routine PostMatchSummary::AnimateDefeatWrestlerTint(int portrait)
{
    const Ref<FigurePicture> image = superStarPortraits[size_t(portrait)];
    const Color from = image->GetColor();
    for (float t = 0; t < animateDefeatWrestlerTintDuration; co_await NextFrame()) {
        t = std::min(t + float(Clock::GameDelta()), animateDefeatWrestlerTintDuration);
        if (image) image->SetColor(Lerp(from, superStarDamagedTint, t / animateDefeatWrestlerTintDuration));
    }
}
void PostMatchSummary::SetDefeatWrestlerTint(int portrait)
{
    if (superStarPortraits[size_t(portrait)]) superStarPortraits[size_t(portrait)]->SetColor(superStarDamagedTint);
}

// ---- What they share

void PostMatchSummary::CreateSummaryVictory()
{
    if (!victoryScript && VictoryPrefabRoot)
        victoryScript = UITemplates::CreateInstance<PostMatchSummaryVictory>(VictoryPrefabRoot, "battle_postmatch_summary_victory");
}

void PostMatchSummary::CreateSummaryDefeat()
{
    if (!defeatScript && DefeatPrefabRoot)
        defeatScript = UITemplates::CreateInstance<PostMatchSummaryDefeat>(DefeatPrefabRoot, "battle_postmatch_summary_defeat");
}

void PostMatchSummary::DeactivateSuperstarPortraits(const Portraits& portraits)
{
    for (const Ref<FigurePicture>& portrait : portraits) Switch(portrait, false);
}

void PostMatchSummary::ActivateAndSetSuperstarPortrait(
    const Portraits& portraits, int index, const Ptr<WrestlerItem>& wrestler, const std::string& move)
{
    if (index >= portraits.Count() || !wrestler) return;
    const Ref<FigurePicture>& portrait = portraits[size_t(index)];
    Switch(portrait, true);
    portrait->SetLook(FighterLook::Of(*wrestler));
    portrait->Play(move);
}

bool PostMatchSummary::isInjured(const Ptr<PlayerState>& fighter)
{
    return fighter && (fighter->HP() < 1 || (fighter->Wrestler && fighter->Wrestler->IsInjured()));
}

void PostMatchSummary::SetHealth(const Ref<Image>& bar, const Ref<Text>& label, const Ptr<PlayerState>& fighter, bool showMatchStartHP)
{
    if (!fighter) return;
    const int shown = showMatchStartHP ? fighter->MatchStartHP : isInjured(fighter) ? 0 : fighter->HP();
    if (bar) bar->SetFillAmount(fighter->MaxHP > 0 ? float(shown) / float(fighter->MaxHP) : 1);
    Write(label, Format("{0} / {1}", shown, fighter->MaxHP));
}
