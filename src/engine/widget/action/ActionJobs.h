#pragma once

class Action;
class AppSetting;
class QString;

// What a button does outside its form. Each job takes the button that was clicked.
namespace ActionJobs {

void registerAll(); // once, before forms are opened

void exportCsv(Action &button);
void importCsv(Action &button);

void openMap(Action &button);
void showRoute(const QString &destination, const AppSetting &setting); // from where the device is
void runInputLink(Action &button);
void openUrl(Action &button);

void readCode(Action &button);
void openCamera(Action &button);
void findPostalCode(Action &button);
void pickContact(Action &button);

void share(Action &button);
void sendTalkMessage(Action &button);

} // namespace ActionJobs
