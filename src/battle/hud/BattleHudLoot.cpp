/*
 * Runs the loot bonus at the end of a match. StartHealthCountdown sets up the partners' portraits
 * and fills two rows of empty icons, a plain one and a VIP one. Loot then flies from portraits
 * into the rows through Launch, and UpdateSpawnLootGems_R50 sends the icons on to cells of the
 * board, where the gems become loot. launchedCount and launchedCountVip hold the number of flights
 * in the air: they rise when a flight starts and fall in its landing callback. EndHealthCountdown
 * clears the portraits and the score away.
 */
#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/hud/HealthBarNotch.h"
#include "battle/hud/HeroPortraitScript.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "store/vip/widgets/UIVictoryBattleEffectController_r25.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kBelowPortrait = -124; // the next one
static constexpr float kScoreRises = 10;
static constexpr double kBeforeVip = 0.2;

// ---- The rows in which the loot gathers

static void FillRow(List<Ref<HealthBarNotchIcon>>& row, const Ref<SceneObject>& pattern, const Ref<Transform>& parent, int count)
{
    if (!pattern || !parent) return;
    for (int i = 0; i < count; ++i) {
        const Ref<SceneObject> copy = EngineExtensions::InstantiateAsChild(*parent, pattern);
        const Ref<HealthBarNotchIcon> icon = copy ? copy->GetComponent<HealthBarNotchIcon>() : nullptr;
        // A copy without the icon component is left out, so the row can end up shorter than count.
        // Launch and FlyToBoard therefore go by the size of the row.
        if (!icon) continue;
        icon->Init(false, false, false, false, nullptr, i == 0);
        row.Add(icon);
    }
}

// The partners stand below the one in the ring, each with a row of notches of its own.
static void ShowPartners(BattleHudControllerUI_R50& hud, const LKGame_R50& battle)
{
    const Ref<HeroPortraitScript> inRing = hud.PortraitAt(0);
    int partner = 0;
    // The user's side has the even slots of HeroPortraits, with the fighter in the ring at 0 and
    // the partners at 2, 4 and so on. partner runs through UserPlayers and steps over the one in
    // the ring. With three players and currentPlayerIndex 1, slot 2 gets player 0 and slot 4 gets
    // player 2.
    for (int k = 1; k < hud.userPortraitIndices.Count() && 2 * k < hud.HeroPortraits.Count(); ++k, ++partner) {
        Ref<HeroPortraitScript>& place = hud.HeroPortraits[size_t(2 * k)];
        // The name is read before the old portrait goes, because the new one takes it over.
        const std::string name = place ? place->GetObject().GetName() : "";
        if (place) DestroySoon(&place->GetObject());
        // place refers to the entry in the list itself, so a slot for which no partner is left
        // stays null.
        place = nullptr;
        if (partner == battle.currentPlayerIndex) ++partner;
        if (!inRing || partner >= battle.UserPlayers.Count()) continue;
        const PlayerState& one = *battle.UserPlayers[size_t(partner)];
        place = Instantiate(inRing, inRing->GetObject().GetParent());
        place->GetObject().SetName(name);
        // The copy starts where the ring's portrait stands, so the distance grows with k: -124 for
        // the first partner, -248 for the second.
        EngineExtensions::AddLocalPositionY(place->GetTransform(), float(k) * kBelowPortrait);
        place->Init(one.allPlayersIndex, partner != 0);
        Switch(place, true);
        Switch(place->highlightFrame, false);
        Write(place->HeroHP, Grouped(one.HP()));
        PinMeterUI_R50::UpdateShieldValueText(place->HeroShieldLbl, one.ShieldVal);
        place->UpdateShieldProgressBar(one.ShieldProgress);
        place->SetupNotches();
    }
}

void BattleHudControllerUI_R50::StartHealthCountdown()
{
    PlaySound("Sounds/Bell"); // the match is over
    if (!TutorialController::IsInFirstSteps()) HideUIWhenWinning();
    if (PortraitAt(0)) PortraitAt(0)->SetupNotches();
    if (lkGame) ShowPartners(*this, *lkGame);
    // Icons of an earlier countdown have to go first: FillRow appends, and the indices used later
    // count from the start of the row.
    for (List<Ref<HealthBarNotchIcon>>* row : {&healthCountdownLootIcons, &healthCountdownLootIconsVip}) {
        for (const Ref<HealthBarNotchIcon>& icon : *row)
            if (icon) DestroySoon(&icon->GetObject());
        row->clear();
    }
    // The plain template decides about both rows; without it the VIP row stays empty too.
    if (healthCountdownLootIconTemplate) {
        if (PlayerInfoScript::Player().isCanShowVip && healthCountdownLootIconParentVIP) {
            FillRow(healthCountdownLootIconsVip, healthCountdownLootIconTemplateVIP, healthCountdownLootIconParentVIP,
                LKGame_R50::GetHealthCountdownMaxLootGemCountVip());
            PlayTween(healthCountdownTweenVip);
        }
        if (healthCountdownLootIconParent) {
            FillRow(healthCountdownLootIcons, healthCountdownLootIconTemplate, healthCountdownLootIconParent,
                LKGame_R50::GetHealthCountdownMaxLootGemCount());
            PlayTween(healthCountdownTween);
        }
    }
    healthCountdownLootIconCount = healthCountdownLootIconCountVip = 0;
    if (const Ref<WrestlerFightCamera> camera = WrestlerFightCamera::Instance()) camera->StartLootBonus();
    // The shift is added to the present position, so a second call would lift the score by another
    // 10.
    if (battleScoreProgressGO) EngineExtensions::AddLocalPositionY(battleScoreProgressGO->GetTransform(), kScoreRises);
}

void BattleHudControllerUI_R50::EndHealthCountdown()
{
    // Player i of the user's side stands in slot 2 * i; the odd slots are not touched.
    for (size_t i = 0; lkGame && i < lkGame->UserPlayers.size(); ++i) HideHealthBar(int(2 * i));
    Switch(battleScoreProgressGO, false); // it would be left alone there
    PlayTween(healthCountdownDoneTweenVip);
    if (const Ref<UIVictoryBattleEffectController_r25>& badge = UIVictoryBattleEffectController_r25::Instance()) badge->Hide();
    PlayTween(healthCountdownDoneTween);
}

void BattleHudControllerUI_R50::HideHealthBar(int slot) { Switch(PortraitAt(slot), false); }

bool BattleHudControllerUI_R50::AreHeroPortraitsBusy() const
{
    // A slot without a portrait counts as idle, so it cannot hold up a caller that waits.
    for (int i = 0; i < userPortraitIndices.Count(); ++i)
        if (const Ref<HeroPortraitScript> portrait = PortraitAt(2 * i); portrait && portrait->IsBusy()) return true;
    return false;
}

int BattleHudControllerUI_R50::GetNextHealthCountdownLootIconIndex() const
{
    // The count of icons taken is also the index of the next free one. With room for 5, a count of
    // 4 gives 4 and a count of 5 gives -1, which Launch turns down.
    return healthCountdownLootIconCount < LKGame_R50::GetHealthCountdownMaxLootGemCount() ? healthCountdownLootIconCount : -1;
}

int BattleHudControllerUI_R50::GetNextHealthCountdownLootIconIndexVip() const
{
    return healthCountdownLootIconCountVip < LKGame_R50::GetHealthCountdownMaxLootGemCountVip() ? healthCountdownLootIconCountVip : -1;
}

// ---- Flights into the rows

static Vector3 CenterOf(const Transform& place)
{
    // The position of a RectTransform is its pivot, which need not lie in the middle, so the
    // centre is worked out from its rectangle.
    const auto* rect = dynamic_cast<const RectTransform*>(&place);
    return rect ? place.ToWorld(Vector3(rect->GetRect().Center())) : place.GetPosition();
}

// The counter of the flights in the air falls again when this one has landed.
static void Launch(BattleHudControllerUI_R50& hud, const List<Ref<HealthBarNotchIcon>>& row, const Ref<Transform>& source, int index,
    const Ptr<PlayerState>& attacker, int BattleHudControllerUI_R50::* inTheAir)
{
    // An index outside the row starts nothing and leaves the counter alone.
    if (!source || index < 0 || index >= row.Count() || !row[size_t(index)]) return;
    const Ref<HealthBarNotchIcon> icon = row[size_t(index)];
    PlaySound(hud.LootFlySound);
    // The owner is kept on the icon because FlyToBoard needs a player for the second flight.
    icon->owner = attacker;
    const auto landed = Bind(&hud, [icon, inTheAir](BattleHudControllerUI_R50& self, Ptr<PlayerState>, Any, Ref<Transform>) {
        --(self.*inTheAir);
        // The icon is tested again, as StartHealthCountdown may have destroyed it during the
        // flight.
        if (icon) icon->Init(true, false, false, false, icon->owner, false);
    });
    // The counter rises only if the flight has started, since the callback that lowers it runs
    // only then. Raising it after the call is early enough: the landing first waits for the flight
    // time.
    if (hud.GenericFlyFX(attacker, CenterOf(*source), &icon->GetTransform(), GemType::None, landed, {}, hud.healthCountdownFxTemplate))
        ++(hud.*inTheAir);
}

void BattleHudControllerUI_R50::LaunchFXForLootIcon(const Ref<Transform>& source, int index, const Ptr<PlayerState>& attacker)
{
    Launch(*this, healthCountdownLootIcons, source, index, attacker, &BattleHudControllerUI_R50::launchedCount);
}

void BattleHudControllerUI_R50::LaunchFXForLootIconVip(const Ref<Transform>& source, int index, const Ptr<PlayerState>& attacker)
{
    const Ref<WrestlerFightCamera> camera = WrestlerFightCamera::Instance();
    // This has to come before Launch, which raises the counter. When several flights start
    // together, the camera is told at the first one alone.
    if (launchedCountVip == 0 && camera) camera->StartVipLootBonus();
    Launch(*this, healthCountdownLootIconsVip, source, index, attacker, &BattleHudControllerUI_R50::launchedCountVip);
}

bool BattleHudControllerUI_R50::UpdateHealthCountdownVip(int countVip, bool)
{
    // Made to be called again and again until it returns true. The first call fixes the number of
    // icons and starts the routine; countVip of later calls is ignored.
    if (!std::exchange(isShowingLootBoxVip, true)) {
        healthCountdownLootIconCountVip = countVip;
        StartRoutine(UpdateHealthCountdownVipRoutine());
    }
    return isShowingLootBoxVipDone;
}

Routine BattleHudControllerUI_R50::UpdateHealthCountdownVipRoutine()
{
    co_await Seconds(kBeforeVip);
    // All icons start in one go after the pause: for a count of 3 the indices 0, 1 and 2 are
    // launched without a wait between them.
    if (const Ref<HeroPortraitScript> portrait = PortraitAt(0))
        while (currentShowingLootBoxVip < healthCountdownLootIconCountVip)
            LaunchFXForLootIconVip(&portrait->GetTransform(), currentShowingLootBoxVip++, portrait->mPlayer);
    // Set when the flights have been launched, not when they have landed; launchedCountVip tells
    // about the landing. It is set without a portrait as well, or the caller would wait forever.
    isShowingLootBoxVipDone = true;
}

// ---- Back to the board, where they become gems

static void FlyToBoard(
    BattleHudControllerUI_R50& hud, const List<Ref<HealthBarNotchIcon>>& row, const List<BattleHudControllerUI_R50::Cell>& cells)
{
    // Icons and cells are paired by index, and the shorter list sets the limit: with 5 icons and 3
    // cells, the last two icons stay where they are.
    for (size_t i = 0; i < cells.size() && i < row.size(); ++i) {
        const Ref<HealthBarNotchIcon> icon = row[i];
        const BattleHudControllerUI_R50::Cell cell = cells[i];
        if (!icon) continue;
        // The icon is hidden even if its cell is null and nothing flies.
        icon->Hide();
        if (!cell) continue;
        PlaySound(hud.LootFlySound);
        if (cell->block) cell->block->ChangeGemType(GemType::Loot, false);
        const auto landed = Bind(&hud, [cell](BattleHudControllerUI_R50& self, Ptr<PlayerState>, Any, Ref<Transform>) {
            --self.launchedCount;
            // The cell's gem is looked up anew at the landing, because it may have been replaced
            // or removed since the start. The loot type is then set again on whatever gem is
            // there.
            if (!cell || !cell->block) return;
            cell->block->ChangeGemType(GemType::Loot, false);
            self.InstantiateGemMatchFX(cell, DestroyType::None, false);
        });
        // Without an owner GenericFlyFX returns false and nothing is counted, though the gem has
        // already become loot.
        if (hud.GenericFlyFX(icon->owner, icon->GetTransform().GetPosition(), &cell->GetTransform(), GemType::None, landed, {},
                hud.healthCountdownFxTemplate))
            ++hud.launchedCount;
    }
}

void BattleHudControllerUI_R50::UpdateSpawnLootGems_R50(const std::string&, const List<Cell>& cells, const List<Cell>& vipCells)
{
    // On the way back both rows are counted in launchedCount, the VIP icons too.
    FlyToBoard(*this, healthCountdownLootIcons, cells);
    FlyToBoard(*this, healthCountdownLootIconsVip, vipCells);
}

bool BattleHudControllerUI_R50::UpdateHealthCountdown2(
    int slot, float progress, int maxHP, int initialHP, int maxLoot, int& lootIconCount, int& healthNotchCount, int failNotchCount)
{
    const Ref<HeroPortraitScript> portrait = PortraitAt(slot);
    // A missing portrait or a maxHP below 1 reports the countdown as over, so that it cannot hang,
    // and keeps the division below from a zero. The two counts keep the caller's values then.
    if (!portrait || maxHP < 1) return true;
    // Both numbers become floats before the division: 30 of 120 is 0.25, where whole numbers would
    // give 0.
    const auto shown = portrait->SetHealthCountdown(progress, float(initialHP) / float(maxHP), maxLoot, failNotchCount);
    lootIconCount = shown.lootIconCount;
    healthNotchCount = shown.healthNotchCount;
    return shown.isOver;
}

List<Ref<HealthBarNotchIcon>> BattleHudControllerUI_R50::GetHealthCountdownLootIcons(int slot) const
{
    const Ref<HeroPortraitScript> portrait = PortraitAt(slot);
    return portrait ? portrait->GetHealthCountdownLootIcons() : List<Ref<HealthBarNotchIcon>>();
}

void BattleHudControllerUI_R50::ShowFailMark(int slot, int failNotchCount)
{
    if (const Ref<HeroPortraitScript> portrait = PortraitAt(slot)) portrait->ShowFailMark(failNotchCount);
}
