#include "events/league/LeagueFeatureTile_r42.h"

#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Text.h"
#include "events/league/LeagueOpenings.h"
#include "ui/TemplateParts.h"

DESCRIBE(LeagueFeatureTile_r42) { OPTIONAL_FIELDS(featureText, animator) }

void LeagueFeatureTile_r42::Show(const LeagueOpening& opening) { Write(featureText, opening.text); }
