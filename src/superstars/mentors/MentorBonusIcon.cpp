#include "superstars/mentors/MentorBonusIcon.h"

#include "battle/rules/BuffData.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "superstars/model/MentorItemData.h"
#include "superstars/rows/TrainerData.h"
#include "ui/text/Fraction.h"
#include "ui/text/Percent.h"

DESCRIBE(MentorBonusIcon) { FIELDS(icon, score, showdownScore, feudScore) }

void MentorBonusIcon::Show(const Ptr<TrainerData>& mentor)
{
    using enum TrainerData::MentorBoostType;
    GetObject().SetActive(bool(mentor));
    if (!mentor) return;
    const TrainerData::MentorBoostType kind = mentor->MentorCollectionID();
    if (kind == StipulationScore) icon->SetSprite(score);
    else if (kind == ShowdownScore) icon->SetSprite(showdownScore);
    else if (kind == FactionFeudScore) icon->SetSprite(feudScore);
    else if (const Ptr<CurrencyData> currency = mentor->GetMentorBoostCurrencyData()) currency->LoadTextureToImage(icon);
}

static std::string Share(float value) { return "+" + Fraction(RoundHalfAway(double(value) * 100, 1)) + PercentSign(); }

// What he does as a trainer does not count here.
std::string MentorBonusIcon::AmountOf(const MentorItemData& mentor) { return mentor.trainerData ? AmountOf(*mentor.trainerData) : ""; }
std::string MentorBonusIcon::AmountOf(const TrainerData& mentor) { return Share(mentor.param2()); }
