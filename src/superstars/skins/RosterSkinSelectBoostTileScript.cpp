#include "superstars/skins/RosterSkinSelectBoostTileScript.h"

#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(RosterSkinSelectBoostTileScript)
{
    FIELDS(boostDescription, boostStatus, boostStatusCount)
    OPTIONAL_FIELDS(divLine, activeColor, inactiveColor, inactiveDescColor)
}

void RosterSkinSelectBoostTileScript::Populate(const Ptr<BoostData>& row, int skinCount, int skinRequirement, bool isLast)
{
    boost = row;
    isActive = skinCount >= skinRequirement;
    boostStatus->SetText(ZQXLocalization::Get(isActive ? "!!SKINS_ACTIVE" : "!!SKINS_REQUIRES"));
    boostStatusCount->SetText(Format("{0}", skinRequirement));
    boostStatusCount->SetColor(isActive ? activeColor : inactiveColor);
    boostDescription->SetText(row ? BuffData(BoostItem(row)).Desc : std::string());
    boostDescription->SetColor(isActive ? activeColor : inactiveDescColor);
    Switch(divLine, !isLast);
}
