#include "pvp/PVPTournamentRulesScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/ODLMiscData.h"
#include "engine/ui/Image.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

static const ScreenFacts s_facts(
    "frontEnd_pvp_tournament_rules", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(PVPTournamentRulesScript)
{
    TEMPLATE("Prefabs/frontEnd_pvp_tournament_rules");
    FIELDS(tournamentInfoText1, tournamentInfoText2, tournamentInfoBanner)
    OPTIONAL_FIELDS(beltImage1, beltImage2, beltImage3)
}

static const char* BannerOf(GenderRequire rule)
{
    switch (rule) {
    case GenderRequire::Male: return "UI/PVPOTA/versus_info_male_only";
    case GenderRequire::Female: return "UI/PVPOTA/versus_info_female_only";
    default: return "UI/PVPOTA/versus_info_both_gender";
    }
}

// Each time anew: the next showdown may have other rules.
Routine PVPTournamentRulesScript::PushRoutine(Ptr<ScreenInfo> info)
{
    const std::pair<const Ref<Image>&, const char*> belts[] = {
        {beltImage1, "PVPLeague_03"}, {beltImage2, "PVPLeague_06"}, {beltImage3, "PVPLeague_07"}};
    for (const auto& [image, path] : belts)
        if (image) ZQXResourceManager::LoadOnDemandLooseTextureToImage(ODLMiscDataManager::Instance().GetODLPath(path), image);
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    if (const Ptr<VersusTourneyItemData> tourney = hub ? hub->CurrentTournament : nullptr) {
        Write(tournamentInfoText1, ZQXLocalization::Get(tourney->RuleTitle));
        Write(tournamentInfoText2, ZQXLocalization::Get(tourney->RuleDescription));
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(BannerOf(tourney->GenderRequirement), tournamentInfoBanner);
    }
    co_await UIScreen::PushRoutine(info);
}
