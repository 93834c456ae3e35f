#include "items/belts/plates/RuneFilterItems_R48.h"

#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(RuneFilter_StatItem_R48)
{
    TEMPLATE("Prefabs/Runes/FilterItem");
    FIELDS(background, icon, textTitle)
    OPTIONAL_FIELDS(fillImage, defenseIcon, backgroundSprites, activeColor, inactiveColor)
    BUTTONS(OnClick)
}
DESCRIBE(RuneFilter_RarityItem_R48)
{
    TEMPLATE("Prefabs/Runes/FilterRarity");
    FIELDS(activeBackgroundList, inactiveBackgroundList)
}
DESCRIBE(RuneFilter_BeltRarityItem_R48)
{
    FIELDS(textRarity, background, backgroundSprites)
    BUTTONS(OnClick)
}
DESCRIBE(RuneFilter_OffenseItem_R48) {}

void RuneFilter_StatItem_R48::Populate(
    const Ptr<Sprite>& picture, const std::string& title, Callback<bool> callback, bool isMove, bool isDefense)
{
    onClick = std::move(callback);
    Switch(icon, bool(picture));
    if (picture) icon->SetSprite(picture);
    Switch(fillImage, isMove);
    Switch(defenseIcon, isDefense);
    Switch(textTitle, !title.empty());
    Write(textTitle, title);
    UpdateUI();
}

void RuneFilter_StatItem_R48::OnClick()
{
    SetState(!isActive);
    const Callback<bool> callback = onClick;
    callback(isActive);
}

void RuneFilter_StatItem_R48::SetState(bool active)
{
    isActive = active;
    UpdateUI();
}

void RuneFilter_StatItem_R48::UpdateUI()
{
    background->SetSprite(Background());
    const Color color = isActive ? activeColor : inactiveColor;
    for (const Ref<Image>& part : {icon, fillImage})
        if (part) part->SetColor(color);
    if (textTitle) textTitle->SetColor(color);
    if (defenseIcon) defenseIcon->SetColor(isActive ? Color{1, 1, 1, 1} : Color{150 / 255.0f, 150 / 255.0f, 150 / 255.0f, 1});
}

void RuneFilter_RarityItem_R48::Populate(RuneRarity rarity, const std::string& title, Callback<bool> callback)
{
    index = int(rarity);
    RuneFilter_StatItem_R48::Populate(nullptr, title, std::move(callback));
}

void RuneFilter_BeltRarityItem_R48::Populate(BeltRarity which)
{
    rarity = which;
    Write(textRarity, NameOf(rarity));
}

void RuneFilter_BeltRarityItem_R48::OnClick()
{
    isActive = !isActive;
    if (size_t(isActive) < backgroundSprites.size()) background->SetSprite(backgroundSprites[size_t(isActive)]);
}

void RuneFilter_OffenseItem_R48::Populate(BeltRarity which, Callback<> info)
{
    onInfoClick = std::move(info);
    RuneFilter_BeltRarityItem_R48::Populate(which);
}

void RuneFilter_OffenseItem_R48::OnClick()
{
    RuneFilter_BeltRarityItem_R48::OnClick();
    onInfoClick();
}
