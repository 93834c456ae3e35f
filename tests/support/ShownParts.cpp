#include "tests/support/ShownParts.h"

#include "engine/render/Sprite.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <algorithm>

std::vector<std::string> ShownParts()
{
    std::vector<std::string> parts;
    const auto add = [&](const SceneObject& object, std::string what) {
        std::ranges::replace(what, '\n', ' ');
        parts.push_back(object.GetPath() + "\t" + what);
    };
    for (const Ref<Text>& text : FindEvery<Text>())
        if (text->IsComponentRunning() && !text->GetText().empty()) add(text->GetObject(), text->GetText());
    for (const Ref<Image>& image : FindEvery<Image>())
        if (image->IsComponentRunning() && image->GetShownSprite())
            add(image->GetObject(), "picture " + image->GetShownSprite()->GetName());
    return parts;
}
