#pragma once

#include "samples/writer/Archive.h"

#include <functional>

namespace sample {

// One step of a calculated value, in postfix order.
struct Token : Object
{
    Token(const QString &tokenText, int tokenKind) : text(tokenText), kind(tokenKind) {}
    int classId() const override { return 122; }
    void write(Archive &archive) const override { archive.text(text).int32(kind); }

    QString text;
    int kind;
};

// What the designer set for a widget. Each kind adds its fields to those of its base.
struct Attrib : Object
{
    enum Flag : unsigned {
        Hidden = 1u << 0,
        Disabled = 1u << 1,
        Vanish = 1u << 2,
        AutoDisabled = 1u << 3,
        OpensInside = 1u << 4, // a linked form opens inside this one
        Shadow = 1u << 7,
    };

    int classId() const override { return id; }
    void write(Archive &archive) const final;

    // For a record without a description here: take that of its base, set the class number and write the other fields.
    int id = 70;
    std::function<void(Archive &)> more;

    int word = 0;
    int opacity = 100; // percent
    QString name;      // the variable name in scripts
    QString refName;
    QString formula;
    std::vector<std::shared_ptr<Token>> tokens; // the compiled formula
    QString formName;                           // the form that the widget opens
    unsigned flags = 0;
    QString className;

protected:
    virtual void fields(Archive &archive) const;
};

// Text and frame of a labelled widget.
struct LandAttrib : Attrib
{
    int fontKey = 0;
    int foreColor = argb(0, 0, 0);
    int backColor = argb(255, 255, 255);
    int effectStyle = 0;
    int borderStyle = 0;
    bool rightToLeft = false;
    int borderColor = argb(0, 0, 0);

protected:
    void fields(Archive &archive) const override;
};

// A caption with a picture.
struct LabelAttrib : LandAttrib
{
    QString title;
    int contentAlign = 32; // 1, 2, 4 top; 16, 32, 64 middle; 256, 512, 1024 bottom: left, centre, right
    bool checkWeb = false;
    int imageKey = -1;
    int rotateType = 0;
    int flipType = 0;
    QString imagePath;
    int imageAlign = 0;
    int imageCompress = 0;
    int displayType = 0;
    int borderRadius = 5;

protected:
    void fields(Archive &archive) const override;
};

// The data field that a widget shows and saves.
struct InputScndAttrib : LabelAttrib
{
    enum Type { Char, Int, Text, Float, Double, DateTime, Image };
    enum DataFlag : unsigned {
        LoadField = 1u << 0,
        AutoLoad = 1u << 1,
        AutoIncrease = 1u << 2,
        NotSaved = 1u << 3,
        SaveFieldTie = 1u << 4,
        Required = 1u << 5,
        RequiredInRows = 1u << 6,
        FormatData = 1u << 10,
    };
    struct Join
    {
        int dbIndex = 0;
        QString database, table, field;
    };

    QString dataSource;
    QString table;
    QString field;
    int dbIndex = 0;
    int length = 0;
    int type = Char;
    unsigned dataFlags = 0;
    QList<Join> joins;

protected:
    void fields(Archive &archive) const override;
};

// A widget that moves or grows when another one changes its height.
struct BoundsStatus : Object
{
    enum Change { GrowDown, MoveDown, GrowRight, MoveRight };

    BoundsStatus(const QString &widgetName, Change widgetChange) : name(widgetName), change(widgetChange) {}
    int classId() const override { return 362; }
    void write(Archive &archive) const override { archive.text(name).int32(change); }

    QString name;
    Change change;
};

// What a button does.
struct ActionAttrib : LabelAttrib
{
    enum Option : unsigned {
        FormInput = 1u << 0,
        FormSearch = 1u << 1,
        FormPopup = 1u << 2,
        Print = 1u << 5,
        AfterSave = 1u << 7,
        SendToParent = 1u << 8,
        ButtonBorder = 1u << 9,
        CheckForeignKey = 1u << 11,
        UseMenu = 1u << 12,
        AfterSaveIncrease = 1u << 15,
        IconButton = 1u << 17,
    };

    ActionAttrib() { id = 85; }
    // What the button does, as the file stores it.
    enum Code {
        Plain,
        Close,
        Save,
        SaveAndClose,
        Delete,
        Previous,
        Next,
        Search,
        OpenForm = 11,
        CloseUnasked,
        New = 16
    };
    int actionType() const; // the type that the stored code stands for, -1 none

    int action = Plain; // 0 to 46; a plain button only raises its events
    int jobLevel = 0;
    int docLevel = 0;
    QString groupLevel, jobContent, message, flagSet, programExe;
    unsigned options = 0;
    QString messageUrl, imageUrl;
    QString bookPageNumber, mapPackageName, userPwd, userDep, loginSuccess;
    int rolloverKey = -1;
    QString chartTitle;
    std::vector<ObjectPtr> chartItems;
    bool aligned = false;
    QString alignmentName;
    int alignmentMethod = 0;
    QString condition;
    std::vector<std::shared_ptr<Token>> conditionTokens;
    // The texts of the record that types 54, 55, 56, 59, 60 and 31 have, in file order.
    QStringList typeTexts;
    int linkType = 0;                          // type 55
    bool startCourse = false;                  // type 54
    bool endCourse = false, autoClose = false; // type 54
    bool preview = false;                      // type 31
    int iconKey = -1;
    int iconAlign = 0;
    int iconMargin = 0;

protected:
    void fields(Archive &archive) const override;
};

// The outline of a drawn widget.
struct DecorAttrib : Attrib
{
    DecorAttrib() { id = 72; }

    int penKey = 0;
    int shadowWidth = 0;
    bool penFill = false;

protected:
    void fields(Archive &archive) const override;
};

// Outline and inside of a drawn widget.
struct LookAttrib : DecorAttrib
{
    LookAttrib() { id = 74; }

    int brushKey = 0;
    bool brushFill = false;

protected:
    void fields(Archive &archive) const override;
};

} // namespace sample
