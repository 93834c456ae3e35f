#include "battle/results/PostMatchSummary.h"

#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchSummaryParts.h"
#include "battle/rules/PlayerState.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "factions/boss/FBAccoladeSlot_R55.h"
#include "factions/boss/MilestonePostMatchController_R55.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/mentors/PostMatchMentorRevealItem.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using namespace Commands::Steps;
using enum PostMatchFlow;

DESCRIBE(PostMatchSummary)
{
    FIELD(superStarPortraits).Size(3);
    FIELD(defeatedSuperStarPortraits).Size(3);
    FIELDS(VictoryPrefabRoot, DefeatPrefabRoot, rewardsGrid, rewardScrollerPrizeTilePrefab, rewardsScrollRect, summaryScrollShowTween,
        superStarDamagedTint)
    OPTIONAL_FIELDS(notorietyIcon, playerXpIcon, factionXpIcon, vscIcon, warScoreIcon, invasionPointIcon, bossLeaderBoardScoreIcon)
    OPTIONAL_FIELDS(factionBossSuperStarPortraits, factionBossBossPortraits, beatenBoss, normalSSPortraitRoot, factionBossSSRoot)
    OPTIONAL_FIELDS(livingHealthBar, defeatedHealthBar, livingHealthLabel, defeatedHealthLabel, superStarInjuredTint)
    OPTIONAL_FIELDS(pauseBeforeLevelUpPopup, superstarBackgroundDefeatTween, superstarShowOnLeftTween, superstarDefeatSequencePt1Tween,
        superstarDefeatSequencePt2Tween, superstarPlayerDefeatSequencePt1Tween, superstarPlayerDefeatSequencePt2Tween)
    OPTIONAL_FIELDS(woundingModuleShowLeftTween, woundingModuleShowRightTween, woundingModuleInjuredRightTween, newDefenderBarShowTween,
        invasionPointShowTween, fbSuperstarPlayerDefeatSequencePt1Tween, fbSuperstarPlayerDefeatSequencePt2Tween, fbAccoladeShowTween)
    OPTIONAL_FIELDS(invasionPointText, fbNoRewardText, QoLProgress, FbAccoladeSlot)
    OPERATIONS(PopulatePostMatchQOLProgress)
}

DESCRIBE(PostMatchSummaryVictory)
{
    FIELD(roadVictoryNames).Size(3);
    FIELD(roadVictoryTaglines).Size(3);
    FIELDS(roadVictorySpeechBubble, summaryRoadShowTween)
    OPTIONAL_FIELDS(upNext, blitzVictoryNextUpName, blitzVictoryNextUpTagline, blitzVictoryNextFightNumber, blitzVictoryNextReward,
        nextBlitzPrizeSpawnPoint, summaryBlitzShowTween)
    OPTIONAL_FIELDS(vsVictorySSOppName, vsVictorySSOppNoteriety, vsVictorySSNoteriety, vsVictoryVSC, dailyLimitLabel,
        summaryVSOppInfoShowTween, summaryVSOppInfoHideTween, summaryVSNextInfoShowTween)
    OPTIONAL_FIELDS(feudOppName, feudOppWarScore, feudAllyName, feudAllyWarScore, feudOppFactionLogo, feudAllyFactionLogo,
        summaryFeudOppInfoShowTween, summaryFeudOppInfoHideTween, summaryFeudAllyInfoShowTween)
}

PostMatchSummary::Reveal PostMatchSummary::Create(Panel& panel)
{
    postMatchControllerR16 = &panel;
    const bool isBoss = panel.flowType == PostMatchFactionBossVictoryFlow_R53 || panel.flowType == PostMatchFactionBossDefeatFlow_R53;
    Switch(normalSSPortraitRoot, !isBoss);
    Switch(factionBossSSRoot, panel.flowType == PostMatchFactionBossDefeatFlow_R53);
    Switch(beatenBoss, false);
    switch (panel.flowType) {
    case None: return New<PostMatchRevealCommand>();
    case PostMatchTheRoadVictoryFLow:
    case PostMatchFightCardVictoryFlow:
    case PostMatchVSVictoryFlow:
    case PostMatchFactionFeudVictoryFlow:
    case InvasionPostMatchVictoryFlow_r28:
    case PostMatchTicketedEventVictoryFlow:
    case PostMatchFactionBossVictoryFlow_R53: return CreateVictorySummary();
    default: return CreateDefeatSummary();
    }
}

// ---- What the sequences share

void PostMatchSummary::AddButtons(const Reveal& reveal)
{
    reveal->Add(Act(Bind(this, [](PostMatchSummary& self) {
        if (self.postMatchControllerR16) self.postMatchControllerR16->EnsureSummaryButtons();
    })));
}

// The panel comes up again. What mentors have added is shown with it, over everything else.
void PostMatchSummary::AddReShow(const Reveal& reveal, const Ref<UITweenController>& tween, bool showsMentors)
{
    const Ref<PostMatchMentorRevealItem> mentors = postMatchControllerR16->GetReveal<PostMatchMentorRevealItem>();
    if (!showsMentors || !mentors || !postMatchControllerR16->HasMentorBonus()) return reveal->Add(Play(tween));
    reveal->Add(mentors->Create(*postMatchControllerR16));
    AddButtons(reveal);
}

void PostMatchSummary::CreateSummaryVictory()
{
    if (!victoryScript && VictoryPrefabRoot)
        victoryScript = UITemplates::CreateInstance<PostMatchSummaryVictory>(VictoryPrefabRoot, "battle_postmatch_summary_victory");
}

void PostMatchSummary::CreateSummaryDefeat()
{
    if (defeatScript || !DefeatPrefabRoot) return;
    defeatScript = UITemplates::CreateInstance<PostMatchSummaryDefeat>(DefeatPrefabRoot, "battle_postmatch_summary_defeat");
    if (defeatScript) defeatScript->Init(postMatchControllerR16->isNewPVER46);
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
    Write(label, Format("{0} / {1}", Grouped(shown), Grouped(fighter->MaxHP)));
}

void PostMatchSummary::ShowFactionLogo(const Ref<Image>& place, const Ptr<Sprite>& logo)
{
    Switch(place, bool(logo));
    if (place && logo) place->SetSprite(logo);
}

int64_t PostMatchSummary::GetBrawlScore(const Ptr<FactionFeudMatchup>& team)
{
    int64_t sum = 0;
    if (team)
        for (const Ptr<FactionFeudMember>& member : team->members) sum += member ? member->warBrawlScore : 0;
    return sum;
}
