#pragma once

// Scripts whose function `run` calls the built-in functions that reach out of the script: files, messages, speech,
// services. The addresses are of servers that do not answer.
constexpr const char *phoneScripts[] = {
    R"(function run() {
        var rows;
        CreateDirectory("a/b");
        FileIO(1011, "a/t.csv", "1,Kim\n2,\"Lee, Ann\"\n");
        ExcelImport("a/t.csv", rows);
        CopyDirectory("a", "c");
        RenameDirectory("c", "d");
        MoveToDirectory("d", "e/f");
        deleteFile("a/t.csv");
        DeleteDirectory("a");
        UploadFile(1009, "http://127.0.0.1:1", "x/t.csv", "e/f/t.csv");
        openServerFile("http://127.0.0.1:1/t.csv", "e");
        Report("e/r.jpg", "", "");
        FileOpen(1009, "csv");
        return FileIO(1010, "e/f/t.csv") & FileImport("e/f") & IsExistDirectory("a") & rows;
    })",
    R"(var log; function yes() { log = log & "yes"; } function no() { log = log & ShowMessage("Why?", 1013); }
    function run() {
        ShowNotification(1101, "7", "Shop", "Open now", "5000");
        ShowNotification(1101, "8", "Shop", "Tomorrow", "20240516100000");
        ShowNotification(1102, "7");
        ShowNotificationChannel("1", "Shop", "Open", "now");
        ShowToastMessage("Saved");
        ShowSnackBarMessage("Deleted", "Undo", "yes");
        MailService("127.0.0.1:1", "a@b.c", "secret", "d@e.f,g@h.i", "가", "Hello", "t.csv", "Ann");
        SMSService("010,011", "Hello");
        SMSService("id", "secret", "010", "011", "Hello", "");
        MMSFileUpload("id", "secret", "t.jpg");
        ShowMessage("Save?", 1016, 0, "Shop", "yes", "no");
        log = log & ShowMessage("Really?", 1014);
        return log;
    })",
    R"(on 45(x, y, z) { form.title = x & y & z; }
    function run() {
        TranslatorConfig("ko", "en", 3, 40, 700, "여", 90, 80, 1);
        SpeechRecordingStart();
        TranslatorConfig("1", "", 0, 0, 0, "", 0, 0, 0);
        InitSensorManager(1, 100, 1, 1, 1);
        InitSensorManager(1, 1);
        ExecuteVibration();
        ExecuteRingtone();
        SpeechRecordingStop();
        InitSensorManager(0);
        return GetPlatformTTSEngine();
    })",
    R"(function done() { return 1; }
    function run() {
        var names = CreateHashTable();
        ShellExecute("shop", "실행");
        ShellExecute("shop", "", names);
        ZorelShellExecute("주문", "버튼_Execute");
        ContactInsert("Kim", "010-12-34", 0, "a@b.c", "Seoul");
        var people = ContactSearch();
        FolderAuthority("a", "done", "b");
        StoreMove("http://127.0.0.1:1", "1", "7");
        FirebaseAddUser("1", "Kim", "버튼_Execute");
        Registry("window", "left") = 5;
        Global("name") = CommonRegistry("key", "second");
        WebCookieIO("name") = SharePreferences(1010, "key");
        var points = MapGeoPoint(37.5, 127) & CreateRoute(37.5, 127) & CreateAnnotation(37.5, 127, "A", "B", "C", "D");
        return WebServiceRequest("http://127.0.0.1:1", "POST", "a=1") & people.1() & YoutubeVideoUrl("http://127.0.0.1:1/");
    })",
};
