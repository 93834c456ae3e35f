#include "factions/invasion/arena/InvasionResultPopups.h"

#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/arena/InvasionPrizes.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionRewardData.h"
#include "factions/invasion/InvasionTeamData_R28.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr int kPlaces = 3;

DESCRIBE(InvasionTeamRewardPopupController_R28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_team_rewards_r28");
    FIELDS(itemPrizePrefs)
    FIELD(itemsGroup).Size(kPlaces);
}
DESCRIBE(InvasionResultPopup_R28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_result_popup_r28");
    FIELD(objFactions).Size(kPlaces);
    FIELD(iconRank).Size(kPlaces);
    FIELD(txtRanks).Size(kPlaces);
    FIELD(txtFactionNames).Size(kPlaces);
    FIELD(txtInvasionPoints).Size(kPlaces);
    FIELD(txtCities).Size(kPlaces);
    OPTIONAL_FIELDS(tweenDisplayResult)
}

Routine InvasionTeamRewardPopupController_R28::PushRoutine(Ptr<ScreenInfo> info)
{
    const List<Ptr<InvasionRewardData>>& places = FactionInvasionManager_R28::Instance()->listInvasionReward;
    for (size_t i = 0; i < itemsGroup.size(); ++i)
        ShowPrizes(i < places.size() ? places[i]->listRewardItems : List<Ptr<RewardEntry>>(), itemsGroup[i], itemPrizePrefs);
    co_await UIScreen::PushRoutine(info);
}

// ---- The result of a map

Routine InvasionResultPopup_R28::PushRoutine(Ptr<ScreenInfo> info)
{
    List<Ptr<InvasionTeamData_R28>> teams =
        info ? info->TryGet<List<Ptr<InvasionTeamData_R28>>>("teams") : List<Ptr<InvasionTeamData_R28>>();
    Populate(InvasionTeamDataManager_R28::SortTeamByRank(teams));
    co_await UIScreen::PushRoutine(info);
}

void InvasionResultPopup_R28::Populate(const List<Ptr<InvasionTeamData_R28>>& teams)
{
    for (size_t i = 0; i < objFactions.size(); ++i) {
        const Ptr<InvasionTeamData_R28> team = i < teams.size() ? teams[i] : nullptr;
        objFactions[i]->SetAlpha(team ? 1.0f : 0.0f);
        if (!team) continue;
        const InvasionRank rank = InvasionRank(team->invasionRank - 1);
        iconRank[i]->SetSprite(SharedSpritesHolder::Instance()->GetIconInvasionRank(rank));
        Write(txtRanks[i], FactionInvasionManager_R28::GetNameOfInvasionRank(rank));
        Write(txtFactionNames[i], Text::Literal(team->factionName));
        Write(txtCities[i], Grouped(team->controlledCity));
        Write(txtInvasionPoints[i], Grouped(team->invasionPoint));
    }
}

void InvasionResultPopup_R28::PostTween()
{
    PlayTween(tweenDisplayResult);
    UIScreen::PostTween();
}
