#pragma once
// The package's diagnostics on the screen, for testers without a console.

#include "engine/Prelude.h"
#include "engine/ui/Label.h"

namespace Corvale::IAP::Internal {

class ScreenWriter final : public Component {
public:
    static void Write(const std::string& message);
    void Clear();

    // Set in the template.
    Ref<Label> label;
    FIELDS(label)
    METHODS(Clear)

private:
    static inline Ref<ScreenWriter> instance;
    static constexpr size_t MOST_LETTERS = 2500;  // fits on a screen; older lines are removed
};

}  // namespace Corvale::IAP::Internal
