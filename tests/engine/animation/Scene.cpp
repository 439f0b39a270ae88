#include "Scene.h"

#include <QtMath>

QString Scene::look(const plat::State &shown, QPointF place)
{
    const auto text = [](double number) { return QString::number(qRound(number * 100) / 100.0); };
    QStringList parts;
    const QPointF middle = shown.frame().center();
    if ((middle - place).manhattanLength() > 0.005)
        parts << "at " + text(middle.x()) + ' ' + text(middle.y());
    if (text(shown.pose.scaleX) != "1" || text(shown.pose.scaleY) != "1")
        parts << "scale " + text(shown.pose.scaleX) + ' ' + text(shown.pose.scaleY);
    for (const auto &[word, angle] :
         {std::pair("turn ", shown.pose.turnZ), {"turnX ", shown.pose.turnX}, {"turnY ", shown.pose.turnY}}) {
        if (const QString degrees = text(qRadiansToDegrees(angle)); degrees != "0")
            parts << word + degrees;
    }
    if (text(shown.alpha) != "1")
        parts << "alpha " + text(shown.alpha);
    return parts.isEmpty() ? "plain" : parts.join(", ");
}

sample::Form Scene::describe(QList<sample::Animation> animations, const QString &script)
{
    sample::Form form("Scene");
    form.versions["_Animation"] = 113;
    form.add<sample::Action>("BOX", boxRect).attrib.backColor = sample::argb(255, 0, 0);
    form.add<sample::Action>("OTHER", boxRect.translated(200, 100)).attrib.backColor = sample::argb(255, 0, 0);
    form.add<sample::Action>("GO", {20, 20, 100, 60});
    for (sample::Animation &animation : animations) {
        animation.number = int(form.animations.size());
        animation.triggerWidget = "GO";
        if (animation.target.isEmpty())
            animation.target = "BOX";
        form.animations.push_back(animation);
    }
    form.script.text = R"(
        var events = "";
        on GO.1519() { events = events & "T"; }
        on 36() { events = events & "F"; )" +
                       script + " }";
    return form;
}
