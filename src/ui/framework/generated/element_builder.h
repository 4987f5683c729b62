#pragma once

#include "ui/framework/generated/element_looks.h"

namespace UISystem {

/// The places of one view where elements may go.
struct Places {
    SceneObject* Content;                 // a column
    SceneObject* Corner = nullptr;        // closing buttons stand at its upper right
    SceneObject* Behind = nullptr;        // a tap beside the window
    SceneObject* Everything = nullptr;    // blockers cover it
    SceneObject* Animated = nullptr;      // has the window's animator
    bool IsLine = false;                  // the content is one row, as in a bar
    const Kit::WindowKind& Kind = Kit::PersonalKind;
};

/// Builds what one list of elements lacks, each element where its name and kind want it.
void BuildElements(Fields& fields, const Places& places, const Measures& measures);

}    // namespace UISystem
