#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "battle/hud/BattleMessagesController.h"
#include "battle/hud/HeroPortraitScript.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/hud/WinningConditionFXController_R46.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "tutorial/TutorialController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using Hud = BattleHudControllerUI_R50;

// ---- Whom the portraits show

void Hud::PopulateHeroHUD(List<int> userSlots, List<int> opponentSlots)
{
    userPortraitIndices = std::move(userSlots);
    opponentPortraitIndices = std::move(opponentSlots);
    for (int slot = 0; slot < HeroPortraits.Count(); ++slot)
        if (HeroPortraits[size_t(slot)] && !userPortraitIndices.Contains(slot) && !opponentPortraitIndices.Contains(slot))
            DestroySoon(&HeroPortraits[size_t(slot)]->GetObject());
    PopulateHeroPortraitsUI();
    UpdatePinnedIcon();
    UpdateOpponentSwitchCounter();
    UpdatePlayerSwitchCounter();
    UpdateIronManHUD();
    UpdateSurvivalHUD();
    UpdateCageMatchHUD();
    UpdateIQuitMatchHUD();
    UpdateHardcoreMatchHUD();
    UpdateGauntletHUD();
    UpdateStipulationHUD();
}

Ref<HeroPortraitScript> Hud::PortraitAt(int slot) const { return At(HeroPortraits, slot); }

// Who is in the ring, then whoever comes next; the beaten last.
static List<int> OrderOf(const List<Ptr<PlayerState>>& lineUp, int first)
{
    List<int> order, beaten;
    for (int step = 0; step < lineUp.Count(); ++step) {
        const int index = (first + step) % lineUp.Count();
        (step > 0 && lineUp[size_t(index)] && lineUp[size_t(index)]->isDefeated ? beaten : order).Add(index);
    }
    order.AddAll(beaten);
    return order;
}

// Fills the slots of a side with its line-up, beginning with one of them. Who fights alone needs one slot.
static void FillPortraits(const Hud& hud, const List<int>& slots, const List<Ptr<PlayerState>>& lineUp, int first, bool tellsPartners)
{
    const List<int> order = OrderOf(lineUp, first);
    int filled = 0;
    for (const int slot : slots) {
        const Ref<HeroPortraitScript> portrait = hud.PortraitAt(slot);
        if (!portrait) continue;
        const int next = filled < order.Count() ? order[size_t(filled)] : -1;
        if (filled++ >= lineUp.Count()) Switch(portrait, false);
        const Ptr<PlayerState> combatant = next >= 0 ? lineUp[size_t(next)] : nullptr;
        if (!combatant) continue;
        portrait->OnCloseSuperstarInfo();
        portrait->Init(combatant->allPlayersIndex, tellsPartners ? std::optional(next != 0) : std::nullopt);
        portrait->GetObject().SetActive(true);
    }
}

void Hud::PopulateHeroPortraitsUI()
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!game) return;
    FillPortraits(*this, userPortraitIndices, game->UserPlayers, 0, true);
    FillPortraits(*this, opponentPortraitIndices, game->OpponentPlayers, 0, true);
    if (pinMeter) pinMeter->UpdateHPAndRelatedUI();
}

void Hud::SetupPortraits()
{
    SetupPlayerPortraits();
    SetupOpponentPortraits();
}

void Hud::SetupPlayerPortraits()
{
    UpdatePlayerSwitchCounter();
    if (const Ref<LKGame_R50> game = LKGame_R50::Instance())
        FillPortraits(*this, userPortraitIndices, game->UserPlayers, game->currentPlayerIndex, false);
}

void Hud::SetupOpponentPortraits()
{
    UpdateOpponentSwitchCounter();
    if (const Ref<LKGame_R50> game = LKGame_R50::Instance())
        FillPortraits(*this, opponentPortraitIndices, game->OpponentPlayers, game->currentOpponentIndex, false);
}

// ---- Health

void Hud::UpdateHealthBar(int playerIndex, int hpOverride, int maxhpOverride, bool showCritical, bool animate)
{
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(PlayerType(playerIndex));
    if (!combatant) return;
    const int hp = hpOverride < 0 ? combatant->HP() : hpOverride;
    if (const Ref<HeroPortraitScript> portrait = PortraitAt(playerIndex))
        portrait->SetHealth(hp, maxhpOverride < 0 ? combatant->MaxHP : maxhpOverride, animate);
    UpdateShieldProgressBar(playerIndex, animate);

    if (!showCritical || playerIndex < 0 || playerIndex >= int(std::size(healthCriticalShown))) return;
    const bool isCritical = hp == 0;
    if (std::exchange(healthCriticalShown[playerIndex], isCritical) != isCritical)
        PlayTween(At(isCritical ? showHealthCriticalTweens : hideHealthCriticalTweens, playerIndex));
}

void Hud::SetHealthBarValue(int playerIndex, int hp, int maxHP)
{
    if (const Ref<HeroPortraitScript> portrait = PortraitAt(playerIndex)) portrait->SetHealth(hp, maxHP, false);
}

void Hud::UpdateShieldProgressBar(int playerIndex, bool animate)
{
    if (const Ref<HeroPortraitScript> portrait = PortraitAt(playerIndex)) portrait->UpdateShieldProgressBar(animate);
}

Ref<SceneObject> Hud::GetHealthBar(int slot) const
{
    const Ref<HeroPortraitScript> portrait = PortraitAt(slot);
    return portrait ? portrait->HealthBar : nullptr;
}

Ref<HeroPortraitScript> Hud::GetHeroPortraintScript(bool isOpponent) const { return PortraitAt(isOpponent ? 1 : 0); }

// ---- Turns until a partner may come in

static bool HasPartner(const List<Ptr<PlayerState>>& lineUp)
{
    return std::ranges::count_if(lineUp, [](const Ptr<PlayerState>& one) { return one && !one->isDefeated; }) > 1;
}

// The counter stands on it.
static void SwitchTagButton(const Ref<Text>& counter, bool isShown)
{
    if (counter) Switch(counter->GetObject().GetParent(), isShown);
}

// Writes them; answers whether a partner can come now.
static bool ShowSwitchCounter(const List<Ref<Text>>& counters, const List<Ptr<PlayerState>>& lineUp, int turns)
{
    const bool isShown = LKGame_R50::IsTagMode() && HasPartner(lineUp);
    for (const Ref<Text>& counter : counters) {
        if (!counter) continue;
        Write(counter, Grouped(turns));
        SwitchTagButton(counter, isShown);
    }
    return turns < 1 && HasPartner(lineUp);
}

void Hud::UpdatePlayerSwitchCounter()
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!game) return;
    const bool isReady = ShowSwitchCounter(playerSwitchCounters, game->UserPlayers, game->playerSwitchCounter);
    for (int i = 0; i < std::min(playerSwitchCounters.Count(), playerPartnerReadyShown.Count()); ++i) {
        if (std::exchange(playerPartnerReadyShown[size_t(i)], int(isReady)) == int(isReady)) continue;
        if (!isReady) {
            PlayTween(At(playerPartnerReadyHideTweens, i));
            continue;
        }
        if (const Ref<UITweenController> tween = At(playerPartnerReadyShowTweens, i)) {
            const Ref<UITweenController> second = At(playerPartnerReadyShowTweensPt2, i);
            tween->PlayWithCallback([second] { PlayTween(second); });
        }
        if (const Ref<AudioSource> source = GetComponent<AudioSource>()) source->PlayOneShot(TagReadySound);
    }
}

void Hud::UpdateOpponentSwitchCounter()
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!game) return;
    const bool isReady = ShowSwitchCounter(opponentSwitchCounters, game->OpponentPlayers, game->opponentSwitchCounter);
    for (int i = 0; i < std::min(opponentSwitchCounters.Count(), opponentPartnerReadyShown.Count()); ++i)
        if (std::exchange(opponentPartnerReadyShown[size_t(i)], int(isReady)) != int(isReady))
            PlayTween(At(isReady ? opponentPartnerReadyShowTweens : opponentPartnerReadyHideTweens, i));
}

// ---- A tag

void Hud::StartPlayerSwitch(Completion<> hidden)
{
    if (LKGame_R50::Instance()) LKGame_R50::Instance()->OnIdleState();
    if (BattleMessagesController::HasInstance()) BattleMessagesController::Instance()->PlayPlayerSwitch();
    PlayTween(playerSwitchHideTween, std::move(hidden));
}

void Hud::StartOpponentSwitch(Completion<> hidden)
{
    if (LKGame_R50::Instance()) LKGame_R50::Instance()->OnIdleState();
    PlayTween(opponentSwitchHideTween, std::move(hidden));
    WinningConditionFXController_R46::MakeRoom(); // both bands would hide the change
    if (BattleMessagesController::HasInstance()) BattleMessagesController::Instance()->ShowNewOpponent();
}

void Hud::FinishPlayerSwitch()
{
    PlayTween(playerSwitchShowTween);
    if (!TutorialController::HasInstance()) return;
    for (const char* state : {"Fight3_Tagged1", "Fight3_Tagged2"}) TutorialController::Instance()->StartTutorialIfPrevStateComplete(state);
}

void Hud::FinishOpponentSwitch() { PlayTween(opponentSwitchShowTween); }

void Hud::ShowXStampted(int teamIndex)
{
    if (teamIndex != 0 && teamIndex != 1) return;
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (game && HasPartner(teamIndex == 0 ? game->UserPlayers : game->OpponentPlayers)) return; // the place shows who comes next
    for (const Ref<Text>& counter : teamIndex == 0 ? playerSwitchCounters : opponentSwitchCounters) SwitchTagButton(counter, false);
    const Ref<SceneObject> stamp = teamIndex == 0 ? playerXStamptedAnimator : opponentXStamptedAnimator;
    if (!stamp || stamp->IsActive()) return;
    stamp->SetActive(true);
    const Ref<BattleMessagesController> messages = BattleMessagesController::Instance();
    if (messages && messages->IsAnnouncingChange()) return; // two bands would hide who comes
    ShowFxWinningCondition(ZQXLocalization::Get("!!R46_DEFEAT_ALL_FX_DESC"));
}

static void AskForPartner(Hud& hud, int partner)
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!game || game->playerSwitchCounter != 0 || game->mGameState != GameState::P1Turn) return;
    if (game->isAutoPlay && hud.autoplayUI) return hud.autoplayUI->Shake();
    hud.SendEventMessage(UserActions::SwitchTag, "0," + std::to_string(partner));
}
void Hud::PlayerTagClicked1() { AskForPartner(*this, 0); }
void Hud::PlayerTagClicked2() { AskForPartner(*this, 1); }

// ---- What portraits tell

void Hud::CloseAllSSInfoPopup()
{
    for (const List<int>& slots : {userPortraitIndices, opponentPortraitIndices})
        for (const int slot : slots)
            if (const Ref<HeroPortraitScript> portrait = PortraitAt(slot)) portrait->OnCloseSuperstarInfo();
}

void Hud::DisableSSInfoPopups(bool disabled)
{
    for (const Ref<HeroPortraitScript>& portrait : HeroPortraits)
        if (portrait) portrait->isSSInfoPopupDisabled = disabled;
}

void Hud::CloseOpponentInfoSection() { Switch(opponentInfoSection, false); }
