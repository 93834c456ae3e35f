/*
 * Turns records into JSON and back through the fields their DESCRIBE lists, and checks that bad
 * input spoils only the field it belongs to.
 */
#include "engine/core/Records.h"
#include "engine/core/Json.h"

#include <gtest/gtest.h>

namespace {
ENUM(Medal, None, Bronze, Gold)

struct Prize {
    RECORD(Prize)
    std::string name;
    Medal medal = Medal::None;
    int64_t worth = 7;
};
DESCRIBE(Prize) { FIELDS(name, medal, worth) }

struct Cabinet {
    RECORD(Cabinet)
    List<Prize> prizes;
    Map<std::string, List<int>> years;
    Ptr<Prize> best;
    float weight = 0.1f;
    bool open = false;
};
DESCRIBE(Cabinet) { FIELDS(prizes, years, best, weight, open) }
}

TEST(Records, AreReadAndWritten)
{
    const std::string text =
        R"({"prizes":[{"name":"a","medal":2,"worth":5000000000}],"years":{"x":[1,2]},"best":null,"weight":0.1,"open":true})";
    Cabinet cabinet;
    EXPECT_EQ(ReadRecord(Json::Parse(text), cabinet), "");
    EXPECT_EQ(cabinet.prizes[0].medal, Medal::Gold);
    EXPECT_EQ(cabinet.years["x"], (List<int>{1, 2}));
    // Exact text means that fields are written in the order of FIELDS, Gold as 2, the empty
    // pointer as null and the float as 0.1.
    EXPECT_EQ(Json::Write(WriteRecord(cabinet)), text);

    // What is missing, unknown or of another kind leaves the rest alone.
    Cabinet damaged;
    EXPECT_EQ(ReadRecord(Json::Parse(R"({"weight":"heavy","open":true,"more":1,"best":{"name":"b"}})"), damaged).substr(0, 15),
        "Cabinet.weight:");
    EXPECT_EQ(damaged.weight, 0.1f);
    EXPECT_TRUE(damaged.open);
    // Reading made a Prize for best, and the missing worth kept its default.
    EXPECT_EQ(damaged.best->worth, 7);
}
