#pragma once
#include "engine/core/Enum.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// Tells all about one superstar: what a poster recruits, or one that the player owns. "frontEnd_poster_detail", with
//
//     "poster"    Ptr<PosterData>, or "wrestler" Ptr<WrestlerItem>
//     "tab"       Tab; Moves without
//     "showCurrent" bool: his present values instead of the highest that he can reach
//     "showUpsellBanner" bool, default true; "loot_id" string: where to win him
//     "showSubPromotionBanner", "showSSManager", "showFindPoster" bool: another banner in its place
//     "multi_jqvs" bool, "jqvs_view_index" int: opened from the list of superstars of a subscription
class PosterManagementController : public UIScreen {
    COMPONENT(PosterManagementController, UIScreen)
public:
    ENUM_IN_CLASS(Tab, Moves = 0, Trainer, Links, Skin)

    static void ShowPosterDetailsPopup(const Ptr<PosterData>& poster);

    void Setup() override;
};
