#include <cstdio>

#include "app/Program.h"
#include "engine/content/Content.h"
#include "engine/platform/AppInfo.h"

int main(int count, char** words) {
    std::string error;
    const std::optional<Arguments> arguments = Arguments::Read({words + 1, words + count}, error);
    if (!arguments) {
        std::fprintf(stderr, "housecat: %s (--help shows all)\n", error.c_str());
        return 2;
    }
    switch (arguments->task) {
        case Arguments::Task::ShowHelp: std::fputs(Arguments::Help(), stdout); return 0;
        case Arguments::Task::ShowVersion: std::printf("housecat %s\n", engine::AppInfo::Version().c_str()); return 0;
        case Arguments::Task::Validate: {
            const int errors = engine::Content::ValidateAll();
            std::printf(errors ? "%d errors in content\n" : "all content is valid\n", errors);
            return errors ? 1 : 0;
        }
        case Arguments::Task::Play: break;
    }
    return RunProgram(*arguments);
}
