#include "icon_parts.h"

IconList AllIcons() {
    IconList icons;
    for (const auto add :
         {AddBalls, AddGear, AddRewards, AddChests, AddSeason, AddFaces, AddPeople, AddPlaces, AddSigns, AddWheel})
        add(icons);
    return icons;
}
