#pragma once

namespace Vantor::Cubora::Tutorial {

// The tutorial plays by day, in peace and with the usual controls. What the player had chosen is noted in the
// preferences meanwhile, so that it comes back even after the program was killed. Day and peace of a friend's world are
// its host's.
namespace LessonSettings {

void Apply();
// Both do nothing where nothing is noted.
void Restore();
// Without the daylight, which belongs to a world: for when that is closed already.
void RestoreGeneral();

}  // namespace LessonSettings

}  // namespace Vantor::Cubora::Tutorial
