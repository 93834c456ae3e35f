#include "superstars/hub/RosterSuperstarFullViewDetailsController.h"

#include "app/home/MenuType.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/EraAndStableTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static const ScreenFacts s_facts("frontEnd_roster_ss_detail", {.menus = {MenuType::Roster_SS_Detail}});

DESCRIBE(RosterSuperstarFullViewDetailsController)
{
    TEMPLATE("Prefabs/frontEnd_roster_ss_detail");
    FIELDS(mTextDetailName, mTextDetailSubTitle, mTextBio, EraAndStableParent, EraAndStableTileGrid, EraAndStableTilePrefab)
    FIELD(mTextStats).Size(6);
    BUTTONS(OnClickBack, OnClickPoster, ToggleEraInformation)
}

Routine RosterSuperstarFullViewDetailsController::PushRoutine(Ptr<ScreenInfo> info)
{
    const Ptr<WrestlerItem> given = info ? info->TryGet<Ptr<WrestlerItem>>("wrestler") : nullptr;
    mWrestler = given ? given : PlayerInfoScript::Resources().GetCurrentWrestler();
    const WrestlerItem& superstar = *mWrestler;
    const Ptr<AbilityItem> first = superstar.InnateCards.empty() ? nullptr : superstar.InnateCards[0];
    if (first && first->Form) mTextDetailSubTitle->SetColor(first->Form->GetNameColor());
    Write(mTextDetailName, superstar.Form->Name());
    Write(mTextDetailSubTitle, superstar.Form->Title());
    Write(mTextBio, superstar.Form->Bio());

    const int stats[] = {superstar.ATK(), superstar.PWR(), superstar.AGI(), superstar.TEC(), superstar.RES(), superstar.CHT()};
    for (size_t i = 0; i < std::size(stats); ++i) Write(mTextStats[i], std::to_string(stats[i]));

    Empty(EraAndStableTileGrid);
    for (const Ptr<EraAndStableData>& group : superstar.Form->Stables())
        if (group && !group->ID.starts_with("Rarity_"))
            Instantiate(EraAndStableTilePrefab, EraAndStableTileGrid)->GetComponent<EraAndStableTileScript>()->Populate(*group);
    co_await UIScreen::PushRoutine(info);
}

void RosterSuperstarFullViewDetailsController::OnClickPoster()
{
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", New<ScreenInfo>(ScreenInfo{{"wrestler", mWrestler}}));
}

void RosterSuperstarFullViewDetailsController::ToggleEraInformation() { Switch(EraAndStableParent, !EraAndStableParent->IsActiveItself()); }
