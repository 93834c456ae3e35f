#include "pvp/PVPTournamentRulesScript.h"

#include "app/assets/ZQXResourceManager.h"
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
    FIELDS(beltImages, tournamentInfoText1, tournamentInfoText2, tournamentInfoBanner)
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
    static constexpr std::string_view kBelts[] = {"PVPLeague_03", "PVPLeague_06", "PVPLeague_07"};
    for (size_t i = 0; i < std::min(beltImages.size(), std::size(kBelts)); ++i)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(ODLMiscDataManager::Instance().GetODLPath(kBelts[i]), beltImages[i]);
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    if (const Ptr<VersusTourneyItemData> tourney = hub ? hub->CurrentTournament : nullptr) {
        Write(tournamentInfoText1, ZQXLocalization::Get(tourney->RuleTitle));
        Write(tournamentInfoText2, ZQXLocalization::Get(tourney->RuleDescription));
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(BannerOf(tourney->GenderRequirement), tournamentInfoBanner);
    }
    co_await UIScreen::PushRoutine(info);
}
