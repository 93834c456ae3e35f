#include "items/posters/MomentPosterEvolveTabController.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "items/posters/MomentPosterDetailController_R57.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "items/posters/PosterSuperstars.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(MomentPosterEvolveTabController)
{
    FIELDS(currentAnchor, nextAnchor, tileTemplate, superstarAnchor, superstarTemplate, minimumText)
    OPTIONAL_FIELDS(maxAnchor, requiredGroup, infoGroup, arrow)
}

void MomentPosterEvolveTabController::Populate(const Ptr<MomentPosterItem>& poster, const Ref<MomentPosterDetailController_R57>&)
{
    const bool isAtMax = poster->AtMaxRarity();
    for (const Ref<SceneObject>& part : {requiredGroup, infoGroup, arrow, nextAnchor}) Switch(part, !isAtMax);
    if (!m_current) {
        m_current = Instantiate(tileTemplate, currentAnchor)->GetComponent<MomentPosterTileScript_R57>();
        m_next = Instantiate(tileTemplate, nextAnchor)->GetComponent<MomentPosterTileScript_R57>();
    }
    m_current->GetObject().SetParent(isAtMax && maxAnchor ? maxAnchor : currentAnchor, Keep::Local);
    m_current->Populate(poster, nullptr, MomentPosterTileMode::EvolveTab);
    if (isAtMax) return Write(minimumText, ZQXLocalization::Get("!!R57_MAX_LEVEL_RARITY_DESC"));

    const Ptr<MomentPosterItem> next = poster->NexRarityMomentPosterItem();
    m_next->Populate(next, nullptr, MomentPosterTileMode::EvolveTab);
    Write(minimumText, ZQXLocalization::Fill("!!R57_EVOLVE_TAB_MIN_SS_REQUIRE", poster->NumberWrestlerRequire(), next->Rarity,
                           WrestlerDataManager::TierRarityToString(next->TierRarityIntRequire())));
    ShowSuperstars(*next);
}

void MomentPosterEvolveTabController::ShowSuperstars(const MomentPosterItem& next)
{
    using Mode = WrestlerTileMode;
    Empty(superstarAnchor);
    for (const Ptr<WrestlerItem>& superstar : PosterSuperstars::Of(next)) {
        const bool isFarEnough = superstar->Form->TierRarityToInt() >= next.TierRarityIntRequire();
        const Mode mode = !superstar->IsPlayerOwned ? Mode::EvolveTabInActiveNotOwnedR57
                          : isFarEnough             ? Mode::EvolveTabActiveR57
                                                    : Mode::EvolveTabInActiveR57;
        PosterSuperstars::AddTile(superstarTemplate, superstarAnchor, superstar, mode);
    }
}
