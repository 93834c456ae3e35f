#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/HeroPortraitScript.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "ui/tweens/SkipAnimationManager.h"

// The health that the winner has left becomes gems of loot on the board.
static const StepPresenters s_steps({{Steps::ShowLootBoxAnim, &LKGame_R50::ShowLootBoxAnim}});

// "column,row,column,row,..."
static List<Ref<PZGameGridCellUI_R50>> ReadCells(const std::string& text, const Ref<PZGameBoardUI_R50>& board)
{
    const StepFields fields(text);
    List<Ref<PZGameGridCellUI_R50>> cells;
    for (int i = 0; board && i + 1 < fields.Count(); i += 2)
        if (const Ref<PZGameGridCellUI_R50> cell = board->GetGridCell(fields.Int(i), fields.Int(i + 1))) cells.Add(cell);
    return cells;
}

// "normal,VIP,second normal,third normal|cells|VIP cells"
void LKGame_R50::ShowLootBoxAnim(const std::string& data, Completion<> done)
{
    const StepFields parts(data, '|'), counts(parts.Text(0));
    const int notches = GetHealthCountdownNotchesPerHealthBar();
    destroyedNormalLootGem = std::clamp(counts.Int(0), 0, notches);
    destroyedVIPLootGem = std::clamp(counts.Int(1), 0, GetHealthCountdownMaxLootGemCountVip());
    destroyedNormalLootGem2 = std::clamp(counts.Int(2), 0, notches);
    listNormalLootFlyPos = ReadCells(parts.Text(1), pzGameBoard);
    listVIPLootFlyPos = ReadCells(parts.Text(2), pzGameBoard);
    vipLootGemsCollected = destroyedVIPLootGem;
    strLootGemAnimData = data;
    isShowLootAnim = true;
    if (!battleHudController) return done();
    battleHudController->StartHealthCountdown();
    currentPlayer = GetPlayer(PlayerType::User); // whose loot it is, also when the last turn was the opponent's
    OnResetTurn(currentPlayer);
    StartRoutine(ShowLootAnim(std::move(done)));
}

Routine LKGame_R50::ShowLootAnim(Completion<> done)
{
    BattleHudControllerUI_R50& hud = *battleHudController;
    co_await Seconds(1.8);
    const auto countNotches = [&](int slot, int count) {
        const Ref<HeroPortraitScript> portrait = hud.PortraitAt(slot);
        for (int notch = 0; portrait && notch < count; ++notch) portrait->SetHealthCountdown_R50(notch);
    };
    countNotches(0, destroyedNormalLootGem);
    countNotches(2, destroyedNormalLootGem2);
    const int ofThird = StepFields(StepFields(strLootGemAnimData, '|').Text(0)).Int(3);
    countNotches(4, std::clamp(ofThird, 0, GetHealthCountdownNotchesPerHealthBar()));
    if (destroyedVIPLootGem > 0) {
        hud.UpdateHealthCountdownVip(destroyedVIPLootGem, /*skipVipAnim=*/false);
        co_await Until([&hud] { return hud.isShowingLootBoxVipDone && hud.IsLaunchFXVipDone(); });
    }
    co_await Seconds(0.2);
    for (int i = 0; i < Teams[0].players.Count(); ++i) hud.ShowFailMark(2 * i, -1);
    SkipAnimationManager::Instance()->DisableSkipAnimation();
    co_await Until([&hud] { return !hud.AreHeroPortraitsBusy() && hud.IsLaunchFXDone(); });
    co_await Seconds(0.5);
    hud.UpdateSpawnLootGems_R50(strLootGemAnimData, listNormalLootFlyPos, listVIPLootFlyPos);
    co_await Until([&hud] { return hud.IsLaunchFXDone(); });
    co_await Seconds(0.2);
    hud.EndHealthCountdown();
    done();
}
