#include "battle/hud/BattleSuperstarInfoBoostTileController.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/hud/Boost.h"
#include "core/OptionalFields.h"
#include "engine/render/Material.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(BattleSuperstarInfoBoostTileController)
{
    FIELDS(BoostText)
    OPTIONAL_FIELDS(TalentBoostText, txtNewRarityStar, BoostIcon, newRarityStar, StarsGridObject, ObjTaletBoost, m_TrainerBG, buffCapRoot,
        iconBoost, iconPosterMoment, RarityStars, momentPosterTileScript, OnButtonClick)
    BUTTONS(OnTileClick)
}

void BattleSuperstarInfoBoostTileController::Populate(const Ptr<Sprite>& icon, const std::string& iconPath, const std::string& text,
    int rarity, WrestlerTier tier, bool shouldDisable, int talent, bool isMomentPosterBoost, const Ptr<MomentPosterItem>& item)
{
    Write(BoostText, text);
    Switch(ObjTaletBoost, talent > 0);
    if (talent > 0) Write(TalentBoostText, Grouped(talent));
    const bool isPoster = item && isMomentPosterBoost;
    Switch(iconBoost, !isPoster);
    Switch(iconPosterMoment, isPoster);
    if (isPoster) {
        if (momentPosterTileScript) momentPosterTileScript->Populate(item, nullptr, MomentPosterTileMode::PosterBoostIcon);
        return;
    }
    if (BoostIcon) {
        Switch(BoostIcon, icon || !iconPath.empty());
        if (icon) BoostIcon->SetSprite(icon);
        else if (!iconPath.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(iconPath, BoostIcon);
    }
    ShowStars(rarity, tier);
    if (shouldDisable) SetGrayScaleThisTile();
    else SetNormalThisTile();
}

void BattleSuperstarInfoBoostTileController::ShowStars(int rarity, WrestlerTier tier)
{
    const bool hasNumber = rarity > WrestlerTileScript::kLongestStarRow && newRarityStar && txtNewRarityStar;
    Switch(newRarityStar, hasNumber);
    Switch(StarsGridObject, rarity > 0 && !hasNumber);
    if (hasNumber) return WrestlerTileScript::SetNewRarityStars(rarity, tier, newRarityStar, txtNewRarityStar, StarsGridObject);
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    for (int i = 0; i < RarityStars.Count(); ++i) {
        Switch(RarityStars[size_t(i)], i < rarity);
        if (i < rarity && RarityStars[size_t(i)] && sprites) RarityStars[size_t(i)]->SetSprite(sprites->GetRarityStarSprite(tier));
    }
}

void BattleSuperstarInfoBoostTileController::Populate(const Boost& boost)
{
    Populate(boost.Icon, boost.IconODLPath, boost.BoostBenefit, boost.Rarity, boost.Tier, boost.ShouldDisableUI, 0,
        boost.IsMomentPosterBoost, boost.momentPosterItem);
    SetBuffCap(boost.beenCap);
    capDes = boost.capDesc;
}

void BattleSuperstarInfoBoostTileController::PopulateTrainer(const Boost& boost, int index)
{
    Populate(boost.Icon, boost.IconODLPath, boost.BoostBenefit, boost.Rarity, boost.Tier, boost.ShouldDisableUI, boost.talent);
    SetBuffCap(boost.beenCap);
    capDes = boost.capDesc;
    if (index != -1) Switch(m_TrainerBG, index % 2 == 0);
}

void BattleSuperstarInfoBoostTileController::SetBuffCap(bool isCap_)
{
    isCap = isCap_;
    Switch(buffCapRoot, isCap);
    if (const Ref<Button> button = GetComponent<Button>()) button->SetComponentEnabled(isCap); // else a tap is for the list around it
}

void BattleSuperstarInfoBoostTileController::SetLook(const Color& text, const Color& outline, const Ptr<Material>& material)
{
    BoostText->SetColor(text);
    if (const Ref<Outline> line = BoostText->GetComponent<Outline>()) line->SetEffectColor(outline);
    if (BoostIcon) BoostIcon->SetMaterial(material);
    for (const Ref<Image>& star : RarityStars)
        if (star) star->SetMaterial(material);
}

void BattleSuperstarInfoBoostTileController::SetGrayScaleThisTile()
{
    const Ptr<Material> grey = New<Material>();
    grey->SetFloat("_Saturation", 0);
    SetLook(Color(0.5f, 0.5f, 0.5f), Color(0.5f, 0.5f, 0.5f), grey);
}
void BattleSuperstarInfoBoostTileController::SetNormalThisTile() { SetLook(Color(1, 1, 1), Color(1, 1, 1), nullptr); }

void BattleSuperstarInfoBoostTileController::OnTileClick()
{
    if (!isCap || !BoostIcon) return;
    UIToolTipController::Instance()->Show(Ref<SceneObject>(&BoostIcon->GetObject()), {}, capDes);
    PlaySound(OnButtonClick);
}
