#pragma once
#include "engine/Prelude.h"
#include "engine/render/ModelRenderer.h"

/// Ruffled fur: while this component is enabled, tufts stand out from the coat. Models without that variant do not
/// change.
class PetFur final : public Component {
public:
    void OnEnabled() override {
        if (!body || !body->variant.empty()) return;
        body->SetModel(body->model, shaggy);
        isRuffled = true;
    }
    void OnDisabled() override {
        if (std::exchange(isRuffled, false) && body && !Application::Quitting()) body->SetModel(body->model);
    }

    // Set in the template.
    Ref<ModelRenderer> body;
    std::string shaggy = "longhair";  // variant of the body's model
    FIELDS(body, shaggy)

private:
    bool isRuffled = false;
};
