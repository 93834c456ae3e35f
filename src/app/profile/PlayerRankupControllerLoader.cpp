#include "app/profile/PlayerRankupControllerLoader.h"

#include "app/profile/PlayerRankupController.h"
#include "app/startup/TemplateLoaders.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(PlayerRankupControllerLoader)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    OPTIONAL_FIELDS(prefabName)
}

const Ref<PlayerRankupController>& PlayerRankupControllerLoader::GetController()
{
    if (!theController)
        theController = static_cast<PlayerRankupController*>(MakeFromTemplate(GetObject(), prefabName, ClassOf<PlayerRankupController>()));
    return theController;
}
void PlayerRankupControllerLoader::DestroyController()
{
    if (theController) DestroySoon(&theController->GetObject());
    theController = nullptr;
}
