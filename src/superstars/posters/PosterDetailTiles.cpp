#include "superstars/posters/PosterDetailTiles.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/LinkBonusController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinBoostsData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/skins/NewSkinsStackManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(LinkInfoTileScript)
{
    TEMPLATE("Prefabs/frontEnd_tile_link");
    FIELDS(LinkName, LinkDesc, LinkIcon)
}
DESCRIBE(LinkBonusTileScript)
{
    FIELDS(NameText, DescriptionText, LogoImage, ShowDescriptionTween, HideDescriptionTween)
    BUTTONS(OnClickShowDesc)
}
DESCRIBE(PosterSkinTileScript)
{
    FIELDS(skinImage)
    OPTIONAL_FIELDS(lockIcon, stackIcon, stackLabel)
}
DESCRIBE(PosterSkinBoostTileScript) { FIELDS(BoostLabel, IncompleteColor, CompleteColor) }

static void ShowLogo(const Ref<Image>& image, const std::string& path)
{
    if (!image || path.empty()) return;
    if (const Ptr<Sprite> sprite = ZQXResourceManager::LoadResource<Sprite>(path)) image->SetSprite(sprite);
}

// ---- Links

void LinkInfoTileScript::Populate(std::string_view nameKey, std::string_view descriptionKey, const std::string& iconPath)
{
    if (!nameKey.empty()) Write(LinkName, ZQXLocalization::Get(nameKey));
    if (!descriptionKey.empty()) Write(LinkDesc, ZQXLocalization::Get(descriptionKey));
    ShowLogo(LinkIcon, iconPath);
}

void LinkBonusTileScript::PopulateData(const Ptr<LinkBonusItem>& link)
{
    static constexpr std::string_view kPortraits = "UI/Wrestlers/";
    if (!link) return;
    const size_t at = link->link_logo.find(kPortraits);
    const Ptr<Sprite> portrait = at == std::string::npos
                                     ? nullptr
                                     : SharedSpritesHolder::Instance()->GetWrestlerPortrait(link->link_logo.substr(at + kPortraits.size()));
    if (LogoImage && portrait) LogoImage->SetSprite(portrait);
    else ShowLogo(LogoImage, link->link_logo);
    Write(DescriptionText, ZQXLocalization::Get(link->link_description));
}

void LinkBonusTileScript::OnClickShowDesc()
{
    const Ref<UITweenController>&before = DescriptionShowing ? ShowDescriptionTween : HideDescriptionTween,
          &next = DescriptionShowing ? HideDescriptionTween : ShowDescriptionTween;
    if (before && before->AnyTweenPlaying()) before->End();
    PlayTween(next);
    DescriptionShowing = !DescriptionShowing;
}

// ---- Looks

void PosterSkinTileScript::StopListening()
{
    if (!m_listensTo.empty()) NewSkinsStackManager::UnsubscribeFromChanged(m_listensTo, Bind(this, &PosterSkinTileScript::UpdateSkinStack));
    m_listensTo.clear();
}

void PosterSkinTileScript::Populate(const Ptr<WrestlerItem>& superstar, const Ptr<SkinVisualData>& visual)
{
    StopListening();
    skinVisual = visual;
    const Ptr<SkinData> skin = SkinDataManager::Instance().Find(*visual);
    if (skin) {
        m_listensTo = skin->ID;
        NewSkinsStackManager::SubscribeToChanged(m_listensTo, Bind(this, &PosterSkinTileScript::UpdateSkinStack));
    }
    ZQXResourceManager::StopLoadResourceCoroutine(skinImageLoadId);
    skinImageLoadId = ZQXResourceManager::LoadOnDemandLooseTextureToImage(visual->SkinIcon(), skinImage);
    for (const Ref<SceneObject>& mark : {lockIcon, stackIcon}) Switch(mark, false);
    Switch(stackLabel, false);
    if (skin && superstar->Form->SSGroup() && visual->ID != superstar->Form->SSGroup()->DefaultSkinVisualID())
        UpdateSkinStack(NewSkinsStackManager::GetStackType(skin->ID));
}

void PosterSkinTileScript::UpdateSkinStack(SkinStackType stackType)
{
    Switch(lockIcon, stackType == SkinStackType::Locked);
    Switch(stackIcon, stackType == SkinStackType::New);
}

void PosterSkinTileScript::OnDestroyed()
{
    ZQXResourceManager::StopLoadResourceCoroutine(skinImageLoadId);
    StopListening();
}

// The superstar's own look counts. Of somebody whom the player does not own, so do the looks that wait for him.
void PosterSkinBoostTileScript::Populate(const Ptr<WrestlerItem>& superstar, const SkinBoostsData& boost)
{
    int count = superstar->acquiredSkinIDs.Count() + 1;
    if (!superstar->IsPlayerOwned)
        for (const Ptr<SkinData>& skin : PlayerInfoScript::Resources().Skins)
            if (skin->SSGroupID() == superstar->Form->GroupID()) count++;
    const Ptr<BoostData> row = BoostDataManager::Instance().GetData(boost.BoostID());
    Write(BoostLabel, Grouped(count) + "/" + Grouped(boost.SkinCount()) + ": " + (row ? BuffData(BoostItem(row)).Desc : ""));
    if (BoostLabel) BoostLabel->SetColor(count < boost.SkinCount() ? IncompleteColor : CompleteColor);
}
