#pragma once

#include "platform/tweens/Tween.h"
#include "platform/view/Renderers.h"
#include "world/rendering/ShaderProperties.h"

#include <functional>
#include <map>
#include <vector>

namespace Vantor {

enum class LockedMaterialStage { Locked, Unlocked, Animating };
enum class TransparentMaterialStage { Opaque, Transparent, Animating };

// Switches renderers between per-stage copies of their materials. All renderers share one copy of a material per stage.
// Not used in this city.
template <class TStage> class StagedMaterialLibrary {
public:
    using MaterialPointer = std::shared_ptr<Material>;

    // `initialize` sets a new copy up for its stage. `filter` selects the materials that have stages.
    StagedMaterialLibrary(Function<void(Material& copy, TStage stage)> initialize, Function<bool(const Material&)> filter)
        : _initialize(std::move(initialize)), _filter(std::move(filter)) {}

    void InitRendererMaterialsStage(Renderer& renderer, TStage stage) {
        for (const MaterialPointer& material : renderer.Materials())
            if (material && !_bases.contains(material) && _filter(*material)) _bases[material] = material;
        ChangeRendererMaterialsStage(renderer, stage);
    }

    void ChangeRendererMaterialsStage(Renderer& renderer, TStage stage) { // affects only materials seen by InitRendererMaterialsStage
        MaterialList materials = renderer.Materials();
        for (MaterialPointer& material : materials)
            if (auto known = _bases.find(material); known != _bases.end()) material = GetOrCreateMaterial(known->second, stage);
        renderer.SetMaterials(materials);
    }

    std::vector<MaterialPointer> GetMaterials(TStage stage) const { // the copies made so far
        std::vector<MaterialPointer> materials;
        for (const auto& [key, copy] : _copies)
            if (key.second == stage) materials.push_back(copy);
        return materials;
    }

private:
    MaterialPointer GetOrCreateMaterial(MaterialPointer base, TStage stage) {
        MaterialPointer& copy = _copies[{base, stage}];
        if (copy) return copy;
        copy = base->Copy(base->Name + "_" + std::string(NameOf(stage)));
        _initialize(*copy, stage);
        _bases[copy] = base;
        return copy;
    }

    Function<void(Material&, TStage)> _initialize;
    Function<bool(const Material&)> _filter;
    std::map<MaterialPointer, MaterialPointer> _bases; // maps every known material or copy to its original
    std::map<std::pair<MaterialPointer, TStage>, MaterialPointer> _copies;
};

// Not used in this city.
inline Tween TweenLockedPropChange(Owner& owner, float startValue, bool isLocked, float duration, Function<void(float value)> valueSetter) {
    auto value = std::make_shared<float>(startValue);
    return To<float>(
        owner, [value] { return *value; }, [value, valueSetter = std::move(valueSetter)](float now) { valueSetter(*value = now); },
        ShaderProperties::CalculateLockedMaterialPropValue(isLocked), duration);
}

} // namespace Vantor
