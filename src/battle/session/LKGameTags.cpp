#include "battle/board/PZGameUI_R50.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "engine/animation/Animator.h"

// One superstar leaves the ring, and a partner comes in.
static const StepPresenters s_steps({
    {Steps::PlaySSTagAnimation, &LKGame_R50::DoTagSwitch},
    {Steps::PlayForceTagAnimation, &LKGame_R50::DoForceTag},
    {Steps::PlayPinSaveAnimation, &LKGame_R50::DoPinSave},
    {Steps::CheckMiscGenderTagAnimation, &LKGame_R50::CheckMiscGenderTagAnimation},
    {Steps::UpdateTagCounter, &LKGame_R50::UpdateTagCounter},
});

// ---- Who comes next

// Those who were beaten stay out; without anybody else it is the one in the ring.
static int NextInTeam(const List<Ptr<PlayerState>>& team, int index)
{
    for (int step = 1; step <= team.Count(); ++step) {
        const int next = (index + step) % team.Count();
        if (!team[size_t(next)]->isDefeated && team[size_t(next)]->HP() > 0) return next;
    }
    return index;
}
int LKGame_R50::nextPlayerIndex() const { return NextInTeam(UserPlayers, currentPlayerIndex); }
int LKGame_R50::nextOpponentIndex() const { return NextInTeam(OpponentPlayers, currentOpponentIndex); }

void LKGame_R50::SwitchPlayers() { BringIn(PlayerType::User, nextPlayerIndex()); }
void LKGame_R50::SwitchOpponents() { BringIn(PlayerType::Opponent, nextOpponentIndex()); }

void LKGame_R50::BringIn(PlayerType side, int indexInTeam)
{
    const bool isUser = side == PlayerType::User;
    const List<Ptr<PlayerState>>& team = isUser ? UserPlayers : OpponentPlayers;
    if (indexInTeam < 0 || indexInTeam >= team.Count()) return;
    (isUser ? currentPlayerIndex : currentOpponentIndex) = indexInTeam;
    const Ptr<PlayerState> before = std::exchange(Players[size_t(side)], team[size_t(indexInTeam)]);
    if (currentPlayer == before) currentPlayer = Players[size_t(side)];
    if (BoostController::HasInstance()) BoostController::Instance()->UpdateFightBoosts(); // what moves cost depends on them

    if (wrestlerFightController) {
        const List<Ref<WrestlerModel>>& models = wrestlerFightController->WrestlersByType[size_t(side)];
        for (const Ref<WrestlerModel>& model : models) EnableWrestlerRenderers(model, false);
        if (indexInTeam < models.Count()) {
            wrestlerFightController->ActivateMultiActorWrestler(models[size_t(indexInTeam)], true); // a move may have sent him out
            wrestlerFightController->Wrestlers[size_t(side)] = models[size_t(indexInTeam)];
        }
    }
    if (battleHudController) {
        if (isUser) battleHudController->SetupPlayerPortraits();
        else battleHudController->SetupOpponentPortraits();
        battleHudController->PopulateMoveTiles(side);
        battleHudController->UpdateHealthBar(int(side), -1, -1, /*showCritical=*/true, /*animate=*/true);
        if (!isUser) battleHudController->UpdateGauntletHUD();
    }
    if (pinMeter) pinMeter->UpdateHPAndRelatedUI();
    if (wrestlerFightController) {
        wrestlerFightController->UpdateWrestlerSwitch();
        const Ref<WrestlerModel>& model = wrestlerFightController->Wrestlers[size_t(side)];
        if (model && model->animator) model->animator->Play("Tag_In");
        wrestlerFightController->UpdateMechanimLayersForSize(-1, -1);
    }
    if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance()) {
        camera->UpdateWrestlerSizeParameters();
        if (isUser) camera->UpdateP1Target(/*force=*/true);
    }
}

// ---- Tags as the player sees them: the portrait leaves, the fighters change places, the next portrait comes

void LKGame_R50::StartSwitch(PlayerType side, Callback<> hidden)
{
    if (!battleHudController) return;
    if (side == PlayerType::User) battleHudController->StartPlayerSwitch(std::move(hidden));
    else battleHudController->StartOpponentSwitch(std::move(hidden));
}

void LKGame_R50::FinishSwitch(PlayerType side, int indexInTeam)
{
    if (indexInTeam >= 0) BringIn(side, indexInTeam);
    else if (side == PlayerType::User) SwitchPlayers();
    else SwitchOpponents();
    if (!battleHudController) return;
    if (side == PlayerType::User) battleHudController->FinishPlayerSwitch();
    else battleHudController->FinishOpponentSwitch();
}

// While the battle catches up, nobody sees the fighters.
void LKGame_R50::PlayTagAnimation(Callback<> done)
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    if (!wrestlerFightController || disableBattleCamera || (session && session->shouldSkipAnim)) return done();
    wrestlerFightController->SetAnimSequenceFinishCallback(std::move(done));
    wrestlerFightController->ForceTriggerAllWrestlers("Tag_Switch");
    wrestlerFightController->TriggerEnvironment("Tag_Switch");
    if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance()) camera->TriggerTagSwitch();
}

// "side" or "side,beaten side", and in larger teams "side,-1,who comes in"
void LKGame_R50::DoTagSwitch(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const auto field = [&](int index) { return fields.Count() > index ? fields.Int(index) : -1; };
    PlayTag(ToPlayerType(field(0)), field(1), std::move(done), field(2));
}

// A move of one side brings in the other side's partner.
void LKGame_R50::DoForceTag(const std::string& data, Completion<> done)
{
    PlayTag(-ToPlayerType(StepFields(data).Int(0)), -1, std::move(done));
}

void LKGame_R50::PlayTag(PlayerType side, int beatenSide, Completion<> done, int comesIn)
{
    const Ptr<PlayerState> leaving = GetPlayer(side);
    if (!leaving) return;
    if (beatenSide < 0 && (leaving->isDefeated || leaving->HP() < 1)) beatenSide = int(side);
    if (beatenSide == int(side)) leaving->isDefeated = true;
    StartSwitch(side, Bind(this, [side, beatenSide, done, comesIn](LKGame_R50& self) {
        if (self.battleHudController) {
            self.battleHudController->CloseAllSSInfoPopup();
            if (beatenSide >= 0) self.battleHudController->ShowXStampted(beatenSide);
        }
        self.PlayTagAnimation(Bind(&self, [side, done, comesIn](LKGame_R50& game) {
            game.FinishSwitch(side, comesIn);
            done();
        }));
    }));
}

// A tag that had to wait for its moment.
void LKGame_R50::OnIdleState()
{
    if (std::exchange(isSwitchPlayer, false)) OnPlayerTagSwitch(PlayerType::User);
    else if (std::exchange(isSwitchOpponent, false)) OnPlayerTagSwitch(PlayerType::Opponent);
}

void LKGame_R50::OnPlayerTagSwitch(PlayerType side)
{
    if (battleHudController) battleHudController->CloseAllSSInfoPopup();
    PlayTagAnimation(Bind(this, [side](LKGame_R50& self) { self.StartRoutine(self.AfterTagAnimation(side, /*isForced=*/false)); }));
}

void LKGame_R50::OnPlayerForceTag()
{
    if (battleHudController) battleHudController->CloseAllSSInfoPopup();
    PlayTagAnimation(
        Bind(this, [](LKGame_R50& self) { self.StartRoutine(self.AfterTagAnimation(PlayerType::Opponent, /*isForced=*/true)); }));
}

Routine LKGame_R50::AfterTagAnimation(PlayerType side, bool isForced)
{
    if (side == PlayerType::Opponent && !isForced) {
        std::exchange(tagSwitchCallback, nullptr)();
        co_return;
    }
    FinishSwitch(side);
    if (isForced ? isForceSwitchingFemaleOpponent : isSwitchingFemalePlayer) {
        co_await SwitchOtherSide(-side, /*stopsPuzzle=*/!isForced, -1);
        co_return;
    }
    SetGameState(GameState::P1Turn);
    if (isForced) OnPlayerTurn(PlayerType::User);
}

// ---- A mixed match: when one side tags, the other one may have to, too

// "side,SwitchTag or ForceTag,user?,opponent?,forced user?,forced opponent?" and, in larger teams, who of the other side comes in
void LKGame_R50::CheckMiscGenderTagAnimation(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() < 6) return done();
    const bool isUser = fields.Text(0) == "0", isSwitch = fields.Text(1) == "SwitchTag";
    isSwitchingFemalePlayer = fields.Flag(2);
    isSwitchingFemaleOpponent = fields.Flag(3);
    isForceSwitchingFemalePlayer = fields.Flag(4);
    isForceSwitchingFemaleOpponent = fields.Flag(5);

    const struct {
        bool isUser, isSwitch, isFlagged;
        PlayerType other;
    } checks[] = {
        {true, true, isSwitchingFemalePlayer, PlayerType::Opponent},
        {true, false, isForceSwitchingFemaleOpponent, PlayerType::User},
        {false, true, isSwitchingFemaleOpponent, PlayerType::User},
        {false, false, isForceSwitchingFemalePlayer, PlayerType::Opponent},
    };
    for (const auto& check : checks) {
        if (check.isUser != isUser || check.isSwitch != isSwitch || !check.isFlagged) continue;
        tagSwitchCallback = std::move(done);
        const int comesIn = fields.Count() > 6 ? fields.Int(6) : -1;
        StartRoutine(SwitchOtherSide(check.other, /*stopsPuzzle=*/check.other == PlayerType::Opponent, comesIn));
        return;
    }
    done();
}

// Who lies on the mat gets up first.
Routine LKGame_R50::SwitchOtherSide(PlayerType side, bool stopsPuzzle, int indexInTeam)
{
    if (IsOneOfWrestlersLaying()) {
        if (stopsPuzzle && pzGame) pzGame->SetPuzzleState(PuzzleState::Ready);
        playerAnim->SetTrigger("Ground_Reset");
        opponentAnim->SetTrigger("Ground_Reset");
        if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance()) camera->ForceCameraTrigger("Ground_Reset");
        co_await Seconds(2);
    }
    OnResetTurn(GetPlayer(side));
    StartSwitch(side, Bind(this, [side, indexInTeam](LKGame_R50& self) {
        self.FinishSwitch(side, indexInTeam);
        std::exchange(self.tagSwitchCallback, nullptr)();
    }));
}

bool LKGame_R50::IsOneOfWrestlersLaying()
{
    playerAnim = opponentAnim = nullptr;
    if (!wrestlerFightController || !wrestlerFightController->Wrestlers[0] || !wrestlerFightController->Wrestlers[1]) return false;
    playerAnim = wrestlerFightController->Wrestlers[0]->animator;
    opponentAnim = wrestlerFightController->Wrestlers[1]->animator;
    if (!playerAnim || !opponentAnim) return false;
    const int user = playerAnim->GetInt("Idle_Type_Position"), opponent = opponentAnim->GetInt("Idle_Type_Position");
    return std::min(user, opponent) == 4 && std::max(user, opponent) == 5;
}

// ---- A partner ends a pin or a hold

// "side,hold?,pin?"
void LKGame_R50::DoPinSave(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const PlayerType side = ToPlayerType(fields.Int(0));
    const bool isUser = side == PlayerType::User;
    const Ptr<PlayerState> saved = GetPlayer(side);
    if (!battleHudController || !saved) return done();

    const Callback<> finished = Bind(this, [side, done](LKGame_R50& self) {
        self.FinishSwitch(side);
        done();
    });
    if (fields.Flag(1)) {
        battleHudController->PartnerSaveSubmission(isUser, finished);
        saved->inSubmission = false;
    } else {
        battleHudController->PartnerSavePin(isUser, finished);
        saved->pinned = false;
    }
    battleHudController->UpdatePinnedIcon();
    battleHudController->EndHidePinnedIconTween();
    if (isUser) battleHudController->UpdatePlayerSwitchCounter();
    else battleHudController->UpdateOpponentSwitchCounter();
}

// The display asks for it; the partner comes in when the sequence has ended.
void LKGame_R50::TriggerPinSaveAnimationSequence(bool isUser)
{
    if (!wrestlerFightController) return;
    const PlayerType attacker = isUser ? PlayerType::Opponent : PlayerType::User;
    wrestlerFightController->PlayWrestlerAnims("Partner_Save", attacker, /*var=*/0, /*tier=*/-1, nullptr);
    wrestlerFightController->TriggerEnvironment("Partner_Save");
}

// "user's turns,opponent's turns" until each may tag
void LKGame_R50::UpdateTagCounter(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    playerSwitchCounter = std::max(fields.Int(0), 0);
    opponentSwitchCounter = std::max(fields.Int(1), 0);
    if (battleHudController) {
        battleHudController->UpdatePlayerSwitchCounter();
        battleHudController->UpdateOpponentSwitchCounter();
    }
    done();
}

// More damage for some turns after a tag. No step of the server begins one so far.
float LKGame_R50::GetTagOvercharge(int playerIndex) const { return 0; }
