#include "core/OptionalFields.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

// A button to a page of the game's website, or to its blog. While the settings name none, it isn't there.
class WebsiteButton : public Component {
    COMPONENT(WebsiteButton, Component)
public:
    void OnCreated() override
    {
        if ((isBlog ? MiscParams::Instance().SocialBlogUrl : GameConstants::PortalUrl()).empty()) GetObject().SetActive(false);
    }
    bool isBlog = false;
};
DESCRIBE(WebsiteButton) { OPTIONAL_FIELDS(isBlog) }
