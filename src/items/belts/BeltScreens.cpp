#include "items/belts/BeltScreens.h"

#include "core/ZQXLocalization.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "ui/popups/Tell.h"
#include "ui/TemplateParts.h"

void SetLook(const Ref<Button>& button, bool looksEnabled)
{
    if (const Ref<CanvasGroup> look = button ? button->GetComponent<CanvasGroup>() : nullptr) look->SetAlpha(looksEnabled ? 1 : 0.55f);
}

void ShowPicture(const std::string& path, const Ref<Image>& image)
{
    Switch(image, !path.empty());
    BeltRuneManager_R39::GetBeltRuneManager()->LoadODL(path, image, /*cacheImage=*/true);
}

void ShowPicture(const Ptr<Sprite>& sprite, const Ref<Image>& image)
{
    Switch(image, bool(sprite));
    if (image && sprite) image->SetSprite(sprite);
}

bool IsInView(const SceneObject& tile, const RectTransform& frame)
{
    const RectTransform::Corners corners = frame.GetWorldCorners();
    const float place = tile.GetTransform().GetPosition().y;
    return place >= corners.bottomLeft.y && place <= corners.topRight.y;
}
