#include "app/assets/AutoDestroyODL.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"

DESCRIBE(AutoDestroyODL) { FIELD(forceClear); }

void AutoDestroyODL::StoreSP(Ptr<Sprite> sprite)
{
    if (sprite != Sp) ForceClear();
    Sp = std::move(sprite);
}

void AutoDestroyODL::ForceClear()
{
    const Ptr<Sprite> sprite = std::exchange(Sp, nullptr);
    for (Component* component : GetObject().ComponentsInPlace()) // no search finds what is being destroyed
        if (auto* image = dynamic_cast<Image*>(component); image && sprite && image->GetSprite() == sprite) image->SetSprite(nullptr);
}

void AutoDestroyODL::OnDestroyed()
{
    if (forceClear) ForceClear();
}
