#pragma once
#include "engine/Prelude.h"
#include "engine/render/ModelRenderer.h"

/// Beside the camera: makes see-through what stands between it and whom it follows.
class ClearView final : public Component {
public:
    void OnLateFrame() override;

private:
    struct Thing {
        Ref<ModelRenderer> model;
        float clearness = 0;
        bool isBetween = false;
    };
    void Find();
    void Between(const Ref<ModelRenderer>& model);
    /// Whether a round shape of the model, as a crown over its trunk, lies on the way.
    static bool Covers(ModelRenderer& model, Vec3 from, Vec3 to);
    std::vector<Thing> things;  // until they are solid again
};
