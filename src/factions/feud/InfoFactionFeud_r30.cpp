#include "factions/feud/InfoFactionFeud_r30.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/Enums.h"

DESCRIBE(InfoFactionFeud_r30)
{
    TEMPLATE("Prefabs/frontEnd_factionFeud_info");
    FIELDS(bgImage, textDesc1, textDesc2, bgSpriteMaleOnly, bgSpriteFemaleOnly)
}

Routine InfoFactionFeud_r30::PushRoutine(Ptr<ScreenInfo> info)
{
    const GenderType gender = info ? info->TryGet<GenderType>("genderRequire") : GenderType::Male;
    if (gender != GenderType::Universal) {
        const bool isFemale = gender == GenderType::Female;
        textDesc1->SetText(ZQXLocalization::Get(isFemale ? "!!FF_FEMALE_ONLY_HEADER" : "!!FF_MALE_ONLY_HEADER"));
        textDesc2->SetText(ZQXLocalization::Get(isFemale ? "!!FF_FEMALE_ONLY_DESC" : "!!FF_MALE_ONLY_DESC"));
        bgImage->SetSprite(isFemale ? bgSpriteFemaleOnly : bgSpriteMaleOnly);
    }
    return UIScreen::PushRoutine(info);
}
