/*
 * Checks how versions become numbers and which steps run when the stored version differs from the
 * present one. `StepsOf` plays one program start: it stores the old version, sets the new one,
 * initializes a fresh handler and returns the names of the steps in the order they ran. The
 * identity of the app is global, so a `Versions` object notes it at the beginning and puts it back
 * when destroyed.
 */
#include "general/VersionHandler.h"

#include <gtest/gtest.h>

#include "engine/platform/AppInfo.h"
#include "engine/platform/Preferences.h"
#include "tests/PlayWorld.h"

using namespace Module::General::VersionHandler;
using Handler = Module::General::VersionHandler::VersionHandler;

namespace {

/// Writes down that it ran.
class PaperStep final : public Asset, public IVersionChangeHandler {
public:
    VersionComparer Comparer() const override { return comparer; }
    void Execute(const VersionChangeInfo&) override {
        ran += name;
        if (fails) throw std::runtime_error("no");
    }
    static inline std::string ran;
    VersionComparer comparer = VersionComparer::Always;
    bool fails = false;
};

struct Versions {
    Versions() : name(AppInfo::ProductName()), identifier(AppInfo::Identifier()), version(AppInfo::Version()) {}
    ~Versions() { AppInfo::Identify(name, identifier, version); }
    const std::string name, identifier, version;

    static std::string StepsOf(const std::string& last, const std::string& now) {
        // The handler looks for the last version under this key, so it must be put together in the
        // same way here.
        Preferences::SetString(AppInfo::ProductName() + "_VERSION", last);
        AppInfo::Identify(AppInfo::ProductName(), AppInfo::Identifier(), now);
        PaperStep::ran.clear();
        Entity::New("VersionHandler")->Add<Handler>()->Initialize();
        Destroy(Handler::Instance()->EntityRef());
        // Lets the destruction take effect, so that the next call can add a handler of its own.
        Frame::Run(0);
        return PaperStep::ran;
    }
};

}  // namespace

REGISTER(PaperStep)

TEST(VersionHandler, ComparesVersionsByTheirFirstThreeNumbers) {
    struct Row {
        const char* text;
        int number;
    };
    // The second and third numbers are padded to three digits and set side by side: 1.2.3 gives 1
    // 002 003. A longer number is not cut, so 1.1000.0 reads 1 1000 000 and not the sum 2000000.
    // An x counts as 0, and a fourth number is ignored.
    const Row rows[] = {{"1.2.3", 1002003}, {"1.7.2.0", 1007002},   {"2.10.15", 2010015},
                        {"1.2.x", 1002000}, {"1.1000.0", 11000000}, {"", 0}};
    for (const Row& row : rows) EXPECT_EQ(Handler::AppVersionToInt(row.text), row.number) << row.text;
    for (const char* wrong : {"1.2", "1.-2.3", "-1.2.3"})
        EXPECT_THROW(Handler::AppVersionToInt(wrong), std::invalid_argument) << wrong;
}

TEST(VersionHandler, RunsTheStepsThatFitTheChangeAndRemembersTheVersion) {
    // Declared before the world, so that it is destroyed after it.
    const Versions restored;
    PlayWorld world;
    const auto step = [](const char* name, VersionComparer comparer) {
        const Ref<PaperStep> made = Assets::Make<PaperStep>(name);
        made->comparer = comparer;
        return made;
    };
    // Kept in a variable because it is made to fail further down.
    const Ref<PaperStep> greater = step("g", VersionComparer::Greater);
    Assets::Settings<VersionHandlerSettings>()->handlers = {step("n", VersionComparer::NotEqual),
                                                            step("?", VersionComparer::None), greater,
                                                            step("l", VersionComparer::Less)};
    struct Row {
        const char* last;
        const char* now;
        const char* steps;
    };
    // The third row differs only in the fourth number, which is no change at all. A last version
    // that cannot be read, such as 1.2, counts as an older one, so the steps for a change and for
    // a greater version run.
    const Row rows[] = {{"1.2.3", "1.3.0", "ng"},
                        {"1.3.0", "1.2.9", "nl"},
                        {"1.2.3", "1.2.3.9", ""},
                        {"1.2", "1.3.0", "ng"},
                        {"1.-2.3", "1.3.0", "ng"}};
    for (const Row& row : rows)
        EXPECT_EQ(Versions::StepsOf(row.last, row.now), row.steps) << row.last << " to " << row.now;
    EXPECT_EQ(Handler::LastVersion(), "1.3.0");
    EXPECT_TRUE(world.Logged("has <b>None</b> comparer"));

    greater->fails = true;
    // The exception comes before the new version is stored, so the one that `StepsOf` wrote stays.
    EXPECT_THROW(Versions::StepsOf("1.2.3", "1.4.0"), std::runtime_error);
    EXPECT_EQ(Handler::LastVersion(), "1.2.3") << "tried again at the next start";
    Assets::Forget();
}
