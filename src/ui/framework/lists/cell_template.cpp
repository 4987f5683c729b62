#include "ui/framework/lists/cell_template.h"

#include "engine/core/type_name.h"
#include "engine/scene/catalogue.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

std::string CellPath(const std::type_info& cell, AddCell addCell) {
    const std::string name = ShortTypeName(cell), path = "Assets/AssetBundles/Prefabs/UICell/" + name + ".prefab";
    if (Catalogue::Load<Template>(path)) return path;

    Catalogue::Add(path, Make<Template>(name, [addCell](SceneObject& root) {
                       UIScrollViewCell& made = addCell(root);
                       made.SetViewBound(Rectangle::On(root));
                       Fields fields;
                       made.Describe(fields);
                       NameElements(fields.All(), root.Name());
                   }));
    return path;
}

}    // namespace UISystem
