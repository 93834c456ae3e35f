/*
 * Fills a read-only screen with one superstar's story, stats, class and era. PushRoutine writes it
 * once, before the base routine runs, and there is no redraw on focus. The buttons open the poster
 * screen for the same superstar or fold the era panel in and out.
 */
#include "superstars/hub/RosterSuperstarFullViewDetailsController.h"

#include "app/home/MenuType.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/EraAndStableTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

// Built at program start, before any push. The name has to match the one passed to QueuePush, or
// these facts would not belong to this screen.
static const ScreenFacts s_facts(
    "frontEnd_roster_ss_detail", {.menus = {MenuType::Roster_SS_Detail}, .title = [] { return std::string("!!HUB_STORY"); }});

DESCRIBE(RosterSuperstarFullViewDetailsController)
{
    TEMPLATE("Prefabs/frontEnd_roster_ss_detail");
    FIELDS(mTextDetailName, mTextDetailSubTitle, mTextBio, mTextClass, mTextEra, mImageClass, mImageEra, mWrestlerTile, EraAndStableParent,
        EraAndStableTileGrid, EraAndStableTilePrefab)
    FIELD(mTextStats).Size(6);
    BUTTONS(OnClickBack, OnClickPoster, ToggleEraInformation)
}

Routine RosterSuperstarFullViewDetailsController::PushRoutine(Ptr<ScreenInfo> info)
{
    const Ptr<WrestlerItem> given = info ? info->TryGet<Ptr<WrestlerItem>>("wrestler") : nullptr;
    // Without a superstar in the info, or without an info, the player's current one is shown. One
    // of the two must exist, since it is dereferenced right below.
    mWrestler = given ? given : PlayerInfoScript::Resources().GetCurrentWrestler();
    const WrestlerItem& superstar = *mWrestler;
    const Ptr<AbilityItem> first = superstar.InnateCards.empty() ? nullptr : superstar.InnateCards[0];
    // The same colouring as on the full view, taken from the first innate move; without one the
    // labels keep their colour.
    if (first && first->Form)
        for (const Ref<Text>& label : {mTextDetailSubTitle, mTextClass}) label->SetColor(first->Form->GetNameColor());
    Write(mTextDetailName, superstar.Form->Name());
    Write(mTextDetailSubTitle, superstar.Form->Title());
    Write(mTextBio, superstar.Form->Bio());

    // The order here decides which label gets which stat. The loop writes six entries without a
    // check, which matches the size of six that the template asks of mTextStats.
    const int stats[] = {superstar.ATK(), superstar.PWR(), superstar.AGI(), superstar.TEC(), superstar.RES(), superstar.CHT()};
    for (size_t i = 0; i < std::size(stats); ++i) Write(mTextStats[i], Grouped(stats[i]));

    // Set before Populate, so the tile is filled in this mode.
    mWrestlerTile->TileMode = WrestlerTileMode::Default;
    mWrestlerTile->Populate(mWrestler);
    EraAndStableTileScript::ShowGroups(*superstar.Form, "Color", mTextClass, mImageClass);
    EraAndStableTileScript::ShowGroups(*superstar.Form, "Era", mTextEra, mImageEra);
    EraAndStableTileScript::FillGrid(*superstar.Form, EraAndStableTileGrid, EraAndStableTilePrefab);
    co_await UIScreen::PushRoutine(info);
}

void RosterSuperstarFullViewDetailsController::OnClickPoster()
{
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", New<ScreenInfo>(ScreenInfo{{"wrestler", mWrestler}}));
}

// Turns round the panel's own active flag, so no separate state has to be kept in step with it.
void RosterSuperstarFullViewDetailsController::ToggleEraInformation() { Switch(EraAndStableParent, !EraAndStableParent->IsActiveItself()); }
