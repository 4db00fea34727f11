#pragma once
// Attaches things to bodies, for pets and for the characters of the park.

#include "engine/Prelude.h"
#include "engine/render/ModelRenderer.h"

/// Attaches a thing, named by its model, to the parts of `body` on which it sits. Returns an entity below the body,
/// which can be disabled or destroyed to take the thing off. Null when there is no such model.
Ref<Entity> PutOn(const Ref<ModelRenderer>& body, const std::string& thing);

/// Hides what worn things cover: ears under a hood, closing eyes behind a mask, feet in shoes.
class CoveredParts {
public:
    /// `worn`: all that is worn now, by model.
    void Update(const Ref<ModelRenderer>& body, const std::vector<std::string>& worn);

private:
    std::vector<std::string> parts;   // hidden by this
    std::vector<std::string> stills;  // parts that no clip may move
};
