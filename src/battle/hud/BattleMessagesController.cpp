#include "battle/hud/BattleMessagesController.h"

#include "battle/board/BattleMessageController_R33.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BattleMessagesLoader) { SCENE("BattleScene_R50"); }
DESCRIBE(BattleMessagesController)
{
    FIELDS(BannerPowerMoveShow, BannerPowerMoveHide, SpecialPlayerSwitch, ExtraTurn, Reshuffle, SubmissionShow, SpecialNewOpp,
        SubmissionBreak, WildCard, OppTakingTurnShow, OppTakingTurnHide, PowerMoveText, extraTurnLabels, battleMessageController_R33,
        OppTurnBanner)
}

Ref<BattleMessagesController> BattleMessagesController::Instance() { return BattleMessagesLoader::Find(); }

void BattleMessagesController::ShowBannerPowerMove(bool hide)
{
    if (!BannerPowerMoveShow) return;
    if (hide) BannerPowerMoveShow->PlayWithCallback(Bind(this, &BattleMessagesController::HideBannerPowerMove));
    else BannerPowerMoveShow->Play();
}

void BattleMessagesController::HideBannerPowerMove() { PlayTween(BannerPowerMoveHide); }
void BattleMessagesController::SetPowerMoveText(const std::string& text) { Write(PowerMoveText, text); }
void BattleMessagesController::PlayPlayerSwitch() { PlayTween(SpecialPlayerSwitch); }
void BattleMessagesController::PlayExtraTurn() { PlayTween(ExtraTurn); }
void BattleMessagesController::PlayWildCard() { PlayTween(WildCard); }
void BattleMessagesController::PlayReshuffle() { PlayTween(Reshuffle); }
void BattleMessagesController::ShowSubmission() { PlayTween(SubmissionShow); }
void BattleMessagesController::ShowSubmissionBreak() { PlayTween(SubmissionBreak); }
void BattleMessagesController::ShowNewOpponent() { PlayTween(SpecialNewOpp); }
bool BattleMessagesController::IsAnnouncingChange() const
{
    return (SpecialNewOpp && SpecialNewOpp->AnyTweenPlaying()) || (SpecialPlayerSwitch && SpecialPlayerSwitch->AnyTweenPlaying());
}
void BattleMessagesController::ShowOpponentTakingTurn() { PlayTween(OppTakingTurnShow); }
void BattleMessagesController::HideOpponentTakingTurn() { PlayTween(OppTakingTurnHide); }
void BattleMessagesController::ShowOpponentTurnBanner(bool show) { Switch(OppTurnBanner, show); }

void BattleMessagesController::PlayTextFX(int messageType, int brokenGems, bool isCascade, int cascadeLevel, Completion<> done)
{
    if (battleMessageController_R33)
        battleMessageController_R33->PlayTextFX(messageType, brokenGems, isCascade, cascadeLevel, std::move(done));
}

void BattleMessagesController::EndTextFX()
{
    if (battleMessageController_R33) battleMessageController_R33->EndTextFX();
}

void BattleMessagesController::ForceEnd()
{
    if (battleMessageController_R33) battleMessageController_R33->ForceEndTextEffect();
}
