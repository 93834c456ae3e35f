#include "battle/results/PostMatchOutcome.h"

#include "app/assets/ZQXMusicController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/figures/FigurePicture.h"
#include "ui/TemplateParts.h"

using namespace Commands::Steps;

DESCRIBE(PostMatchOutcome)
{
    FIELD(victoryStars).Size(3);
    FIELDS(victoryShowTween, victoryHideTween, defeatShowTween, defeatHideTween, victoryStarOffColor, victoryStarOnColor, pauseDuration,
        defeatPauseDuration)
    OPTIONAL_FIELDS(fighters, moreStars, moreStarsText, transitionTween, crowdTween, defeatCrowdTween, flashUpTween, flashDownTween,
        scoringMatchLoseShowTween, scoringMatchLoseHideTween)
}

static void PlayMusic(bool isVictory)
{
    if (ZQXMusicController::HasInstance()) ZQXMusicController::Instance()->PlayVictoryMusic(isVictory);
}

void PostMatchOutcome::ShowStars(int won)
{
    for (int i = 0; i < victoryStars.Count(); ++i) victoryStars[size_t(i)]->SetColor(i < won ? victoryStarOnColor : victoryStarOffColor);
}

void PostMatchOutcome::ShowFighters(const std::string& move)
{
    const List<Ptr<PlayerState>> team = LKGame_R50::HasInstance() ? LKGame_R50::Instance()->UserPlayers : List<Ptr<PlayerState>>();
    for (size_t i = 0; i < fighters.size(); ++i) {
        const bool isThere = i < team.size() && team[i] && team[i]->Wrestler;
        Switch(fighters[i], isThere);
        if (!isThere) continue;
        fighters[i]->SetLook(FighterLook::Of(*team[i]->Wrestler));
        fighters[i]->Play(move);
    }
}

// Whoever was pinned or knocked out has lost by that.
bool PostMatchOutcome::HasTooFewPoints(const PostMatchController_r16& controller)
{
    if (controller.isVictory || !controller.isScoringMatchR49) return false;
    const Ptr<PlayerState> last = LKGame_R50::InRing(PlayerType::User);
    return !last || (!last->pinned && last->HP() > 0);
}

Ptr<PostMatchRevealCommand> PostMatchOutcome::Create(PostMatchController_r16& panel)
{
    return panel.isVictory ? CreateVictory(!panel.isScoringMatchR49) : CreateDefeat(HasTooFewPoints(panel));
}

Ptr<PostMatchRevealCommand> PostMatchOutcome::CreateVictory(bool areStarsForHealth)
{
    const int stars = PlayerInfoScript::State().lastMatchStarCount;
    ShowStars(stars);
    Switch(moreStars, areStarsForHealth && stars < victoryStars.Count());
    Write(moreStarsText, ZQXLocalization::Fill("!!PM_MORE_STARS", MiscParams::Instance().ThreeStarHPReq));
    ShowFighters("Win");
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(Together({Act([] { PlayMusic(true); }), Play(transitionTween), Play(crowdTween, 0.1f),
        Together({Play(victoryShowTween), Play(flashUpTween, 0.3f)}, 1)}));
    reveal->Add(Wait(pauseDuration));
    reveal->Add(Together({Play(flashDownTween), Play(victoryHideTween)}));
    return reveal;
}

Ptr<PostMatchRevealCommand> PostMatchOutcome::CreateDefeat(bool hasTooFewPoints)
{
    ShowStars(0);
    ShowFighters("Sorrow");
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(Together({Play(transitionTween), Act([] { PlayMusic(false); }), Play(defeatCrowdTween, 0.1f), Play(defeatShowTween, 1),
        Play(hasTooFewPoints ? scoringMatchLoseShowTween : nullptr, 1)}));
    reveal->Add(Wait(defeatPauseDuration));
    reveal->Add(Play(defeatHideTween));
    if (hasTooFewPoints) reveal->Add(Play(scoringMatchLoseHideTween));
    return reveal;
}
