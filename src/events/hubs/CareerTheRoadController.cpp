#include "events/hubs/CareerTheRoadController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/FightModeSelectController.h"
#include "app/home/MainMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/TemplateParts.h"

DESCRIBE(CareerTheRoadController)
{
    FIELDS(txtMatchName, txtTourName, txtTalent, singleMatch, tagMatch, talentGroup, imgOpponent_s, imgOpponent_t1, imgOpponent_t2)
    OPTIONAL_FIELDS(txtSign)
}

void CareerTheRoadController::Populate(const Ptr<QuestData>& quickQuest)
{
    Switch(singleMatch, false);
    Switch(tagMatch, false);
    Switch(talentGroup, bool(quickQuest));
    if (!quickQuest) {
        const List<Ptr<ChapterData>> books = ChapterDataManager::Instance().GetPVEBooks();
        Write(txtMatchName, books.empty() ? "" : ToUpper(ZQXLocalization::Get(books[0]->BookName())));
        Write(txtTourName, "");
        return;
    }
    ShowOpponents(*quickQuest);
    Write(txtSign, ToUpper(ZQXLocalization::Get(FightModeSelectController::IsRoadDone(quickQuest) ? "!!CAREER_ALL_WON" : "!!CAREER_NEXT")));
    Write(txtMatchName, ToUpper(ZQXLocalization::Get(quickQuest->LevelName())));

    const Ptr<ChapterData> chapter = quickQuest->Chapter();
    if (!chapter) return Write(txtTourName, "");
    const Ptr<CircuitTileCell> cell = chapter->GetCircuitTileCell();
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->GetStarProgress(*cell);
    const std::string difficulty = std::to_string(PlayerInfoScript::Player().SelectedDifficulty);
    const CircuitProgressInfo* progress = cell->ProgressInfo.Find(difficulty);
    const StarProgress stars = progress ? progress->Progress.Get(chapter->ID) : StarProgress();
    Write(txtTourName, ToUpper(Format("{0} - {1} {2}/{3}", ZQXLocalization::Get(chapter->BookName()), ZQXLocalization::Get(chapter->Name()),
                           stars.CurrentStars, stars.TotalStars)));
}

void CareerTheRoadController::ShowOpponents(const QuestData& quest)
{
    List<Ptr<WrestlerItem>> opponents;
    int talent = 0;
    for (const Ptr<QuestLoadoutData>& loadout : quest.SetLoadouts()) {
        if (!loadout) continue;
        opponents.Add(PVEPrepScreenController::BuildOpponentWrestler(*loadout, 1));
        opponents.back()->EquipOpponentSkin(loadout->SkinVisualID());
        talent += opponents.back()->Talent();
    }
    Write(txtTalent, ZQXLocalization::GetFormattedNumber(talent));
    if (opponents.empty()) return;
    const bool isTag = quest.MatchType() == SpecialMatchType::TagTeam && opponents.size() > 1;
    Switch(singleMatch, !isTag);
    Switch(tagMatch, isTag);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(opponents[0]->PortraitTextureBig(), isTag ? imgOpponent_t1 : imgOpponent_s);
    if (isTag) ZQXResourceManager::LoadOnDemandLooseTextureToImage(opponents[1]->PortraitTextureBig(), imgOpponent_t2);
}
