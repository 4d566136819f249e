#pragma once

#include <functional>
#include <string>
#include <vector>

#include "program/RobotPlayer.h"

/// Takes pictures of one subject on one device that is held one way.
class Photographer
{
public:
    Photographer(std::string subject, std::string_view device, ScreenOrientation held);

    RobotPlayer player;
    /// Writes "pictures/SUBJECT-WHAT-phone-upright.png".
    void Take(const std::string& what = "");
    /// Shows what happens: lets that many frames pass, and after every fourth writes a small numbered picture.
    void Film(int numFrames, const std::function<void(int frame)>& advance);
    /// A dozen small pictures side by side. Before each, the callable lets time pass.
    void TakeStrip(const std::string& what, const std::function<void(int picture)>& advance);

private:
    std::string NameOf(const std::string& what) const;
    void Save(const Pixels& picture, const std::string& what) const;

    std::string subject, shape;
    int numFilmed = 0;
};

/// Something that people want to look at: `tools/pictures NAME` shows it on phone and tablet, upright and sideways.
/// Each stands in a file of this folder:
///
///     const Subject boards("boards", "pages of boards with their solutions", [](Photographer& photographer) { ... });
class Subject
{
public:
    using Show = std::function<void(Photographer& photographer)>;
    Subject(std::string name, std::string meaning, Show show);
    /// Several others under one name.
    Subject(std::string name, std::string meaning, std::vector<std::string> parts);

    std::string name, meaning;
    Show show;
    std::vector<std::string> parts;

    static std::vector<const Subject*>& all();
};
