// The panel of stats: talent, health, gems, chances, and what he teaches as a trainer.
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Instantiate.h"
#include "superstars/hub/StatRow.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/posters/PosterManagementController.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

PosterManagementController::Stats PosterManagementController::GetStats(const Ptr<WrestlerItem>& wrestler) const
{
    Stats stats;
    for (size_t i = 0; i < StatTypeCount; i++) stats[i] = float((*wrestler.*StatRow::kAll[i].value)());
    if (!showMax) return stats;
    const WrestlerData& row = *wrestler->Form;
    const auto best = New<WrestlerItem>(wrestler->Form, 0);
    const int highest[] = {
        best->MaxOutWrestler(), row.MaxHP(), row.MaxPWR(), row.MaxAGI(), row.MaxATK(), row.MaxTEC(), row.MaxRES(), row.MaxCHT()};
    for (size_t i = 0; i < std::size(highest); i++) stats[i] = float(highest[i]);
    return stats;
}

void PosterManagementController::ShowInfo(const Ref<RosterSuperstarDetailStatTileController>& tile, const std::string& text)
{
    PlaySound(clickSound);
    UIToolTipController::Instance()->Show(tile->InfoButton(), statToolTipConfig, text, 200);
}

void PosterManagementController::PopulateStats()
{
    currStats = GetStats(currWrestler);
    for (size_t i = 0; i < StatTypeCount; i++) {
        const StatRow& row = StatRow::kAll[i];
        const Ref<RosterSuperstarDetailStatTileController> tile = statTiles[i];
        const int value = ToInt(currStats[i]);
        StatRow::Look look = row.GetLook();
        if (row.toolTip) {
            look.onInfo = Bind(this,
                [tile, text = ZQXLocalization::Fill(row.toolTip, value)](PosterManagementController& self) { self.ShowInfo(tile, text); });
        } else if (StatType(i) == StatType::Moves && movesToolTipTemplate) {
            look.onInfo = Bind(this, [tile](PosterManagementController& self) {
                UIToolTipController::Instance()->Show(tile->InfoButton(), self.statToolTipConfig, self.movesToolTipTemplate,
                    New<ScreenInfo>(ScreenInfo{{"wrestler", self.currWrestler}}), 200);
            });
        }
        tile->Populate(std::move(look), value, 0);
    }

    const BuffList skills =
        TrainerDataManager::GetFilteredBuff(TrainerDataManager::Instance().GetActiveBuffsAsTrainer(currWrestler->Form->GroupID(),
                                                ToInt(currStats[size_t(StatType::Talent)]), TrainerDataManager::Order::ByTalent),
            TrainerData::TrainerType::User);
    for (const Ref<RosterSuperstarDetailStatTileController>& tile : trainerStatTiles) Switch(tile, false); // of whoever was shown before
    for (int k = 0; k < skills.Count(); k++) {
        const BuffData& skill = *skills[size_t(k)];
        const Ref<RosterSuperstarDetailStatTileController> tile = GetTrainerStatTileAt(k);
        StatRow::Look look = StatRow::LookOf(skill);
        look.onInfo = Bind(this, [tile, text = skill.Desc](PosterManagementController& self) { self.ShowInfo(tile, text); });
        Switch(tile, true);
        tile->Populate(std::move(look), ToInt(StatRow::ValueOf(skill)), 0);
    }
}

Ref<RosterSuperstarDetailStatTileController> PosterManagementController::GetTrainerStatTileAt(int index)
{
    while (trainerStatTiles.Count() <= index)
        trainerStatTiles.Add(Instantiate(StatTileTemplate, statTileGroup)->GetComponent<RosterSuperstarDetailStatTileController>());
    return trainerStatTiles[size_t(index)];
}
