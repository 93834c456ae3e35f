#include "events/league/LeagueFeatureTile_r42.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/league/LeagueOpenings.h"
#include "ui/TemplateParts.h"

DESCRIBE(LeagueFeatureTile_r42) { OPTIONAL_FIELDS(featureImage, featureText, animator) }

void LeagueFeatureTile_r42::Show(const LeagueOpening& opening)
{
    Write(featureText, opening.text);
    if (featureImage && !opening.picture.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(opening.picture, featureImage);
}
