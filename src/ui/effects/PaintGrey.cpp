#include "ui/effects/PaintGrey.h"

#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"

void PaintGrey(const SceneObject& tile, bool isGrey)
{
    for (const Ref<Image>& image : tile.GetComponentsBelow<Image>(Inactive::Include)) {
        Ref<GreyOut> effect = image->GetObject().GetComponent<GreyOut>();
        if (!effect && isGrey) effect = &image->GetObject().AddComponent<GreyOut>();
        if (effect) effect->SetFactor(isGrey ? 1 : 0);
    }
}
