/*
 * Logs the materials of a renderer and turns them into cut-outs by their keywords.
 */
#include "devtools/MaterialLog.hpp"

#include "engine/host/Log.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"

static constexpr const char *CutOut = "TransparentCutout", *AlphaTest = "_ALPHATEST_ON";

std::string MaterialLog::MakeLog(const Material& material) {
  // These settings are read as floats but shown as whole numbers, while _Cutoff keeps its
  // fraction.
  const auto whole = [&](const char* name) { return Math::ToInt(material.Float(name)); };
  return "Material Name:[" + material.Name + "] Shader:[" + material.Shader + "] " +
         FormatText("_SrcBlend:{0} _DstBlend:{1} _ZWrite:{2} _Cutoff:{3} RenderType:{4} _ALPHATEST_ON:{5}",
                    whole("_SrcBlend"), whole("_DstBlend"), whole("_ZWrite"), material.Float("_Cutoff"),
                    material.Keywords.contains(CutOut) ? CutOut : "", material.Keywords.contains(AlphaTest));
}

void MaterialLog::MakeMaterialLog(const MeshRenderer& renderer) {
  for (const Ptr<Material>& material : renderer.SharedMaterials) {
    // A slot without a material is passed over.
    if (material) Log::Info(MakeLog(*material));
  }
}

void MaterialLog::MakeMaterialTag(const MeshRenderer& renderer) {
  for (const Ptr<Material>& material : renderer.SharedMaterials) {
    // MakeLog looks for these same two keywords, so a material logged after this shows both
    // RenderType and _ALPHATEST_ON as set.
    if (material) material->Keywords.insert({CutOut, AlphaTest});
  }
}
