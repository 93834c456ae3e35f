#pragma once
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/SceneObject.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

// The sample tables and a player who owns nothing yet.
class Superstars : public EngineTest {
protected:
    Superstars()
    {
        LoadSampleTables();
        SceneObject::Make("player").AddComponent<PlayerInfoScript>();
    }
    static LKResourceData& Resources() { return PlayerInfoScript::Resources(); }
    static Ptr<WrestlerItem> Make(std::string_view id, int level = 1)
    {
        auto wrestler = New<WrestlerItem>(id, 0);
        wrestler->SetWrestlerLevel(level, 0);
        return wrestler;
    }
    static Ptr<WrestlerItem> Own(std::string_view id, int level = 1)
    {
        Ptr<WrestlerItem> wrestler = Make(id, level);
        wrestler->IsPlayerOwned = true;
        Resources().Wrestlers.Add(wrestler);
        return wrestler;
    }
};
