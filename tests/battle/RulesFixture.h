#pragma once
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

#include <list>

class PZGameGridCellUI_R50;

// The sample tables, a player who owns `hero` (a striker), and `foe` (a powerhouse); neither has the advantage.
class BattleRules : public EngineTest {
protected:
    BattleRules();
    ~BattleRules() override;

    // In place of the sample rows, for this test.
    void Rows(std::string_view manager, const std::string& rows, const std::string& schema = {});
    Ptr<WrestlerItem> Own(std::string_view id);
    // Rows of the trainer table, all of the group SS_102, who then stands in the superstar's entourage.
    void Train(WrestlerItem& wrestler, const std::string& rows);
    void Preview(bool withSlots = false) { boosts->UpdatePreviewBoosts({hero}, {foe}, withSlots, nullptr); }
    std::string PreviewIDs(PlayerType side) const; // of its buffs, with blanks between
    void BeginBattle(const Ptr<BossItem>& boss = nullptr);
    Ref<PZGameGridCellUI_R50> AddGem(GemType color, GemModifier modifier = GemModifier::None);

    Ref<BoostController> boosts;
    Ptr<WrestlerItem> hero, foe;
    Ref<LKGame_R50> battle;
    Ptr<PlayerState> user, opponent;

private:
    std::list<TableRows> m_rows;
};
