#include "superstars/hub/FocusGems.h"

#include "engine/ui/Image.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

void ShowFocusGems(const WrestlerItem& superstar, const List<Ref<Image>>& images, FocusGemLook look)
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    const std::string_view style = superstar.Form->SSGroup()->SuperstarStyle();
    const List<int> focus = superstar.GetGemFocusList();
    for (size_t i = 0; i < images.size(); ++i) {
        Switch(images[i], i < focus.size());
        if (i >= focus.size() || !sprites) continue;
        images[i]->SetSprite(look == FocusGemLook::ForSubscribers ? sprites->GetJQVSClassGemSprite(focus[i], style)
                                                                  : sprites->GetClassGemSprite(focus[i], style));
    }
}
