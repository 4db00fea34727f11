/*
 * Checks that fields of scene components are filled from contexts, where one context names the
 * fields to fill and another offers the objects, and that the fields are emptied when the offer
 * goes away. A street with a single reference, a list, a reference to a derived type and a plain
 * number shows what is matched and what is refused. The last test looks at the sorting helper and
 * the type name on their own.
 */
#include <gtest/gtest.h>

#include "general/AutoReferences/AutoReferencesManager.h"
#include "general/AutoReferences/ReferencesContext.h"
#include "general/AutoReferences/ReferencesMap.h"
#include "tests/PlayWorld.h"

using namespace Module::General;
using namespace Module::General::AutoReferences;

namespace {

class PaperLantern : public Component {};
// It is a PaperLantern as well, so it can be offered under its base type and find a place in
// `all`.
class PaperMoon final : public PaperLantern {};
class PaperStreet final : public Component {
public:
    Ref<PaperLantern> lantern;
    std::vector<Ref<PaperLantern>> all;
    Ref<PaperMoon> moon;
    int length = 5;
    FIELDS(lantern, all, moon, length)
};

// Two of the field names are wrong on purpose: "lanten" is misspelt and "length" is a number. Each
// must be logged without keeping the right ones from being filled.
constexpr const char* STREET = R"({"entities": [
    {"name": "Street", "components": [{"type": "PaperStreet"}]},
    {"name": "Left", "components": [{"type": "PaperLantern"}]},
    {"name": "Right", "components": [{"type": "PaperMoon"}]},
    {"name": "Wishes", "components": [{"type": "SceneReferencesContext",
        "targets": [{"targetObject": "Street@PaperStreet", "fieldPaths": ["lantern", "lanten", "length", "all"], "propertyPaths": ["moon"]}]}]},
    {"name": "Offers", "components": [{"type": "SceneReferencesContext", "sources": [
        {"sourceObject": "Left@PaperLantern", "SourceTypes": ["PaperLantern, Street"]},
        {"sourceObject": "Right@PaperMoon", "SourceTypes": ["PaperLantern, Street"]}]}]}]})";

}  // namespace

REGISTER(PaperLantern)
REGISTER(PaperMoon, PaperLantern)
REGISTER(PaperStreet)

TEST(AutoReferences, ComeAndGoWithTheirContexts) {
    PlayWorld world(STREET);
    // The manager comes after the scene, so it has to pick up contexts that are there already. The
    // checks below follow without a frame in between.
    SelfInstancingService::CreateSelfInstance<AutoReferencesManager>()->Initialize();
    const Ref<PaperStreet> street = world.Find<PaperStreet>("Street");
    // Two lanterns are offered, and the single field takes the first one.
    EXPECT_EQ(street->lantern, world.Find<PaperLantern>("Left"));
    EXPECT_EQ(street->all.size(), 2u);
    EXPECT_FALSE(street->moon) << "it was offered as a lantern only";
    EXPECT_EQ(street->length, 5);
    EXPECT_TRUE(world.Logged("did you mean 'lantern'"));
    EXPECT_TRUE(world.Logged("'length' is no reference"));

    world.Destroy("Offers");
    world.Frames(1);
    // Left and Right still exist and only their offer is gone, so the field must have been cleared
    // and not just have lost its target.
    EXPECT_FALSE(street->lantern.WasSet());
    EXPECT_TRUE(street->all.empty());
}

TEST(AutoReferences, SortingTellsWhatCameAndWhatWent) {
    std::vector<int> values = {1, 2, 3};
    std::string heard;
    SortValues<int>(
        values, {3, 4}, [&](int value) { heard += "+" + std::to_string(value); },
        [&](int value) { heard += "-" + std::to_string(value); });
    // 4 is new and is told first, then 1 and 2 go. 3 is in both lists and is not mentioned.
    EXPECT_EQ(heard, "+4-1-2");
    EXPECT_EQ(values, (std::vector<int>{3, 4}));
    EXPECT_EQ(SerializedType().ToString(), "(None)");
    EXPECT_THROW(SerializedType("Nobody, Game"), std::invalid_argument);
}
