#include "factions/boss/FBAccoladeSlot_R55.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FBAccoladeSlot_R55)
{
    FIELDS(mvpIcon, superstarIcon, superstarFrame, titleText, wordsText, scoreText)
    BUTTONS(OnClickIcon)
}

// The class stands for the superstar until the portrait has come.
static void ShowPortrait(const WrestlerData& superstar, const Ref<Image>& image)
{
    const Ptr<SSGroupData> group = superstar.SSGroup();
    if (!group) return;
    image->SetSprite(WrestlerItem(superstar.ID, 1).GetClassGemSprite());
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(
        SharedSpritesHolder::GetODLWrestlerPortraitSpriteName(group->PortraitTexture()), image);
}

void FBAccoladeSlot_R55::Populate(
    const FBRoomSlotData_R53& player, const std::string& title, int score, const std::string& tooltip, bool isMVP)
{
    m_tooltip = tooltip;
    Write(titleText, title);
    Write(wordsText, tooltip);
    Write(scoreText, Grouped(score));
    Switch(mvpIcon, isMVP);
    const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(player.ssID, /*allowNull=*/true);
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    for (const Ref<Image>& image : {superstarIcon, superstarFrame}) Switch(image, superstar && sprites);
    if (!superstar || !sprites) return;
    superstarFrame->SetSprite(sprites->GetWrestlerTileFrameSprite(superstar->Tier()));
    ShowPortrait(*superstar, superstarIcon);
}

void FBAccoladeSlot_R55::OnClickIcon()
{
    if (m_tooltip.empty()) return;
    UIToolTipController::Instance()->Show(
        &superstarIcon->GetObject(), {.tailDirection = UIToolTipController::TailDirection::Down, .fixedWidth = 400}, m_tooltip);
}
