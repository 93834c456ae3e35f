#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class GachaSequenceController;

ENUM(GachaModeEnum, Gacha = 0, PostMatch, None) // an opening runs; after a match; idle

// Makes the room in which loot is opened when it is first needed.
class GachaSequenceLoader : public Singleton<GachaSequenceLoader> {
    COMPONENT(GachaSequenceLoader, Singleton<GachaSequenceLoader>)
public:
    Ref<GachaSequenceController> Controller(); // none when its template is missing
    void Prepare();                            // while the player waits for the server anyway

    std::string prefabPath = "Prefabs/All_GachaSequenceController";
    GachaModeEnum GachaMode = GachaModeEnum::None; // what it shows now

private:
    Routine LoadAhead();

    Ref<GachaSequenceController> _controller;
};
