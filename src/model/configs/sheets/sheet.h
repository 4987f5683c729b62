#pragma once

#include "engine/core/describe.h"
#include "engine/core/start_empty.h"

// A table of the designers' spreadsheets. SHEET declares its row, named after the table with Data behind it,
// and the table itself. Columns bear the names that stand in the sheet.
#define SHEET(Name, ...)                                                                     \
    struct Name##Data : Record {                                                             \
        FIELDS(__VA_ARGS__)                                                                  \
    };                                                                                       \
    struct Name : Record {                                                                   \
        FIELDS((SheetName, Text), (WorksheetName, Text), (dataArray, List<Ref<Name##Data>>)) \
        Name() { StartEmpty(SheetName, WorksheetName, dataArray); }                          \
        void AfterRead() { StartEmpty(dataArray); }                                          \
    };
