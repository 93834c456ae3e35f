#include "superstars/tooltips/TrainerTooltip.h"

#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattleSuperstarInfoBoostTileController.h"
#include "battle/hud/Boost.h"
#include "engine/scene/Instantiate.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"

DESCRIBE(RosterSuperstarDetailsTrainerTooltip) { FIELDS(list, scrollingWindow, scrollingList, TrainerTilePrefab) }

void RosterSuperstarDetailsTrainerTooltip::Populate(Ptr<ScreenInfo> info)
{
    constexpr int kMostWithoutScrolling = 4;
    const auto boosts = info->TryGet<List<Ptr<Boost>>>("Trainer");
    const auto wrestler = info->TryGet<Ptr<WrestlerItem>>("Wrestler");
    const bool scrolls = boosts.Count() > kMostWithoutScrolling && SceneFlowManager::InBattleScene();
    const int count = boosts.Count();
    Open(scrolls || count < 2 ? List<int>() : count == 2 ? List<int>{0} : count == 3 ? List<int>{7} : List<int>{0, 1}, false);
    if (const Ref<UIToolTipController> bubble = UIToolTipController::Instance()) bubble->SetActiveButtonClose(!scrolls, scrolls);
    Switch(list, !scrolls);
    Switch(scrollingWindow, scrolls);
    const Ref<SceneObject>& rows = scrolls ? scrollingList : list;
    Empty(rows);
    for (int i = 0; i < count; i++) {
        Boost& boost = *boosts[size_t(i)];
        if (wrestler)
            for (const Ptr<Trainer>& trainer : wrestler->Trainers)
                if (trainer && trainer->wrestler() && trainer->wrestler()->PortraitTextureODL() == boost.IconODLPath)
                    boost.talent = trainer->talent();
        Instantiate(TrainerTilePrefab, rows)
            ->GetComponent<BattleSuperstarInfoBoostTileController>()
            ->PopulateTrainer(boost, scrolls ? i : -1);
    }
}

void RosterSuperstarDetailsTrainerTooltip::OnDisabled()
{
    if (const Ref<UIToolTipController> bubble = UIToolTipController::Instance()) bubble->SetActiveButtonClose(true, false);
    SuperstarTooltip::OnDisabled();
}
