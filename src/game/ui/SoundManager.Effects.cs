namespace Brisklume;

/// <summary>One operation for each event that has a sound.</summary>
public sealed partial class SoundManager
{
    public enum FireworkSoundType { Explore1, Explore2, Explore3 }
    public enum CandelabraSoundType { LitFirstOrSecondCandle, LitThirdCandle, Fire }
    public enum ClockSoundType { Countdown, ExtraMoves, Match, TimeUp }
    public enum UmbrellaSoundType { Celected, Match, Explosion }
    public enum TileSoundType { Collect }
    public enum TableSoundType { Match, Collected }
    public enum LampSoundType { TurnOn, ClearAndCollect }
    public enum CuckooSoundType { Close, Open, Clear }
    public enum DoorAndKeySoundType { ClearKey, ClearLock, OpenDoor }
    public enum StatueSoundType { Clear, Decrease }
    public enum TelephoneSoundType { Clear, Ring }
    public enum LawnmowerSoundType { Chargging, Trigger }
    public enum ToyTrainSoundType { Forward, Collect }

    static readonly string[] fireworkSoundNames = ["Firework_Explode_1_Ver_1", "Firework_Explode_2_Ver_1", "Firework_Explode_3_Ver_1"];
    static readonly string[] candelabraSoundNames = ["Candelabra_Lit_1_Ver_1", "Candelabra_Lit_2_Ver_1", "Candelabra_Ver_1"];
    static readonly string[] clockSoundNames =
        ["Alarm_Clock_Countdown_Ver_1", "Alarm_Clock_Extra_Moves_Ver_1", "Alarm_Clock_Match_Ver_1", "Alarm_Clock_TimeUp_Ver_1"];
    static readonly string[] umbrellaSoundNames = ["Umbrella_Select_Ver_1", "Umbrella_Match_Ver_1", "Umbrella_Explosion_Ver_1"];
    static readonly string[] fileSoundNames = ["Tile_Collect_Ver_2"];
    static readonly string[] tableSoundNames = ["Tables_Match_Ver_1", "Tables_Collected_Ver_1"];
    static readonly string[] lampSoundNames = ["Lamp_Turn_On_Ver_1", "Lamp_Clear_Ver_1"];
    static readonly string[] cuckooSoundNames = ["Cuckoo_Close_SFX_Ver_1", "Cuckoo_Open_SFX_Ver_1", "Cuckoo_Clear_SFX_Ver_1"];
    static readonly string[] DoorAndKeySoundNames = ["Key_Clear_Ver_1", "Key_Hit_Door_Ver_1", "Door_Open_Ver_2"];
    static readonly string[] StatueSoundNames = ["Statue_Clear_Ver_3", "Statue_Decrease_Ver_1"];
    static readonly string[] TelephoneSoundNames = ["Telephone_Clear_Ver_2", "Telephone_Tap_Ver_1"];
    static readonly string[] LawnmowerSoundNames = ["Vacuum_Charging", "Vacuum_Trigger"];
    static readonly string[] ToyTrainSoundNames = ["Train_Forward", "Toy_Train_Arrive"];

    /// <summary>What is called out, by the skin of the combo banner.</summary>
    static readonly Dictionary<string, string> COMBOS = new()
    {
        ["big_1"] = "VO-Luxurious",
        ["big_2"] = "VO-Gorgeous",
        ["middle_1"] = "VO-Outstanding",
        ["middle_2"] = "VO-Brilliant",
        ["middle_3"] = "VO-Magnificent",
        ["middle_4"] = "VO-Sensational",
        ["small_1"] = "VO-Fantastic",
        ["small_2"] = "VO-Excellent",
        ["small_3"] = "VO-Fancy",
        ["small_4"] = "VO-Great Job",
        ["small_5"] = "VO-Smashing",
    };

    /// <summary>The rolling sound, for the train's own looping voice.</summary>
    public static string toyTrainForwardName => ToyTrainSoundNames[0];

    public static void ButtonOn() => Play("UI_Button_Regular");
    public static void ButtonOff() => Play("UI_Button_Regular");
    public static void SetButtonOn() => ButtonOn();
    public static void ToggleButtonOn() => ButtonOn();
    public static void PropButtonSelect() => ButtonOn();
    public static void MapLevelButtonOn() => ButtonOn();
    public static void SetButtonOff() => ButtonOff();
    public static void WindowOpen(int number) => Play("UI_Popup_Open_" + number);
    public static void WindowClose(int number) => Play("UI_Popup_Close_" + number);
    public static void PlayIceCreanDrop() => PlaySoundBundle("Assets/Art/AbResources/DailyEventFoodTruck/Ice_Cream_Drop_SFX.wav", 0.35f, 1);
    public static void PlayIceCreanRewardFlyIn() => PlaySoundBundle("Assets/Art/AbResources/DailyEventFoodTruck/Reward_Fly_In.wav", 0, 1);
    public static void GainCoins() => Play("Economy_Coins_Gain");
    public static void SpendCoins() => Play("Economy_Coins_Spend");
    public static void GainStar() => Play("Economy_Stars_Gain");
    public static void RewardSettles() => Play("Pieces Settling Ver 1");
    public static void SpendStar() => Play("Economy_Stars_Spend");
    public static void GainLife() => Play("Gain Life Ver 1");
    /// <summary>Somebody of the story begins to speak.</summary>
    public static void Voice(string who) => Play("Voice_" + who);
    public static void Photo() => Play("Photo");
    public static void Hammering() => Play("Hammering Ver 1");
    public static void Work(string sound) => Play("Work_" + sound, volumeScale: 0.6f);
    public static void EventThing(string sound) => Play("Event_" + sound);
    public static void WallPaperTransition() => Play("VFX_WallpaperTransition");
    public static void OpenGiftBox() => Play("VFX_OpenGiftBox");
    public static void OpenDailyChest() => Play("VFX_OpenGiftBox");
    public static void YouDidIt() => Play("VO-You did it");
    public static void TargetCompleted() => Play("Target_Complete");
    public static void CollectElement() => Play("Target_Collect");
    public static void AddFiveStep() => Play("Gameplay_AddMoves");
    public static void EggTimer() => Play("Egg_Timer");
    public static void SwapFail() => Play("Swap Pieces Fail Ver 1");
    public static void MoveHit() => Play("Match_Settle");
    public static void Shuffle() => Play("Gameplay_Shuffle", 0.55f);
    public static void CreateStripedBomb() => Play("Powerup_Create");
    public static void CreateSquareBomb() => Play("Powerup_Create");
    public static void CreateCrossBomb() => Play("Powerup_Create");
    public static void CreateColorBomb() => Play("Powerup_Create_Rainbow");
    public static void StripedBombExplode() => Play("Powerup_LineBlaster");
    public static void SquareBombExplode() => Play("Powerup_SmallBomb");
    public static void LargeBombExplode() => Play("Powerup_LargeBomb");
    public static void ExtraLargeBombExplode() => Play("Powerup_ExtraLargeBomb");
    public static void LargePlusLargeCombo() => Play("Powerup_ExtraLargeBomb");
    public static void CrossBombExplode() => Play("Powerup_Combo_CrossBlast");
    public static void SquareStripedBombExplode() => Play("Powerup_Combo_WideCrossBlast");
    public static void ColorBombExplode() => Play("Rainbow Plus Match Anything");
    public static void ColorColorBombExplode() => Play("Powerup_DoubleRainbow");
    public static void LinePlusSmallCombo() => Play("Match 4 Line Plus Match 4 Bomb");
    public static void LargePlusSmallCombo() => Play("L and T Plus Match 4 Bomb Ver 1");
    public static void UsePropSpoon() => Play("Gameplay_SpoonHit");
    public static void SprawlCotton() => Play("Obstacle_Soap_Spread");
    public static void ElimCotton() => Play("Obstacle_Soap_Clear");
    public static void ElimBook() => Play("Obstacle_Book_Decrease");
    public static void ElimMiceBox(int hp) => Play("Obstacle_Frame_Decrease");
    public static void ElimTeaCup() => Play("Obstacle_Teacup_Clear");
    public static void BreakPretzel() => Play("Obstacle_Rope_Decrease");
    public static void MirrorTransform() => Play("Obstacle_Mirror_Transform");
    public static void CrushIceLayer(bool withEnvelope) => Play("Obstacle_Glass_Decrease");
    public static void ElimAntiqueBox(int hp) => Play("Obstacle_Box_Decrease");
    public static void ElimAddStep() => Play("Obstacle_ExtraMove_Clear");
    public static void MusicExit() => Play("Chandelier_Drop");
    public static void CollectMouse() => Play("Mouse Collect Ver 1");
    public static void CollectBear() => Play("Bear Collect Ver 1");
    public static void BalloonFlyAway() => Play("Balloon_Fly_Away_Ver_1_Nrm");
    public static void ElimButton() => Play("Button_And_String_Decrease_Ver_1_Nrm");
    public static void HarpElim() => Play("Harp_Match_Adjacent_Ver_1_Nrm");
    public static void BucketSprayOut() => Play("Purple_Box_Spray_Out_Ver_1_Nrm");
    public static void PlaySoundCurtains() => Play("Curtain_SFX_Ver", 0.1f);
    public static void PlaySoundRedCarpet() => Play("Carpet_Unroll_Ver");

    /// <summary>The pitch climbs with each match of a cascade.</summary>
    public static void ElimElement(int count, float delay) => Play(count == 1 ? "Match Base Ver 1" : $"Match {count - 1} Ver 2");

    public static void Combo(string skinName)
    {
        if (COMBOS.TryGetValue(skinName, out var clip)) Play(clip);
    }

    public static void RainbowBombBoomStep(string step)
    {
        switch (step)
        {
            case "Combine": Play("Powerup_Rainbow_ColorTransformation"); break;
            case "StartTrail": Play("Powerup_Rainbow_Lines"); break;
            case "StartEliminate": Play("Powerup_Rainbow_Explosion"); break;
        }
    }

    public static void PlayTapOnElementSound(ElementType type)
    {
        switch (type)
        {
            case ElementType.EndlessWell: Play("Harp_Tap_On_Ver_1_Nrm"); break;
            case ElementType.PopcornBucket: Play("Purple_Box_Tap_On_Ver_1_Nrm"); break;
        }
    }

    public static void StoneElim(int hp) => Play(hp == 0 ? "Stone_Clear_Ver_1_Nrm" : "Stone_Crack_Ver_1_Nrm");

    public static void PlayFireworkSound(FireworkSoundType type) => Play(fireworkSoundNames[(int)type]);
    public static void PlayCandelabraSound(CandelabraSoundType type) => Play(candelabraSoundNames[(int)type]);
    public static void PlayClockSound(ClockSoundType type) => Play(clockSoundNames[(int)type]);
    public static void PlayUmbrellaSound(UmbrellaSoundType type, float delay) => Play(umbrellaSoundNames[(int)type], delay);
    public static void PlayTileSound(TileSoundType type, float delay) => Play(fileSoundNames[(int)type], delay, 1.5f);
    public static void PlayTableSound(TableSoundType type, float delay) => Play(tableSoundNames[(int)type], delay);
    public static void PlayLampSound(LampSoundType type, float delay) => Play(lampSoundNames[(int)type], delay);
    public static void PlaySoundCuckoo(CuckooSoundType type, float delay) => Play(cuckooSoundNames[(int)type], delay);
    public static void PlaySoundDoorAndKey(DoorAndKeySoundType type, float delay) => Play(DoorAndKeySoundNames[(int)type], delay);
    public static void PlaySoundStatue(StatueSoundType type) => Play(StatueSoundNames[(int)type]);
    public static void PlaySoundTelephone(TelephoneSoundType type, float delay) => Play(TelephoneSoundNames[(int)type], delay);
    public static void PlaySoundLanwmower(LawnmowerSoundType type, float delay) => Play(LawnmowerSoundNames[(int)type], delay);
    public static void PlaySoundToyTrain(ToyTrainSoundType type, float delay) => Play(ToyTrainSoundNames[(int)type], delay);

    // What follows is heard through other events, and silent itself.

    public static void SwapAction() { }
    public static void CreateQuadBomb() { }
    public static void ColorBombExplodeOther() { }
    public static void QuadBombExplode() { }
    public static void SquareSquareBombExplode() { }
    public static void QuadSquareBombExplode() { }
    public static void ElimJelly() { }
    public static void ThroughOutTeleporter() { }
    public static void ConveyorMove() { }
    public static void DyeRugTakeEffect() { }
    public static void CreateBubble() { }
    public static void CollectBubble() { }
    public static void PopcornBucketGrowUp() { }
    public static void PopcornBucketEruption() { }
    public static void CreatePopcorn() { }
    public static void ElimPopcorn() { }
    public static void MouseMove() { }
    public static void MonsterFly() { }
    public static void MonsterEat() { }
    public static void MonsterDizzy() { }
    public static void MonsterRevive() { }
    public static void ElimMonster() { }
    public static void WildBirdShowSelf() { }
    public static void WildBirdFly() { }
    public static void CollectToy() { }
    public static void SprawJam() { }
    public static void JamJarGrowUp() { }
    public static void JamJarEruption() { }
    public static void CreateHoneyJar() { }
    public static void BreakHoneyJar() { }
    public static void SplashHoney() { }
    public static void CrushHoney() { }
    public static void BubbleNozzleGrowUp() { }
    public static void UsePropColorBomb() { }
    public static void GetRequireStar() { }
    public static void PopupWindowDown() { }
    public static void PopupWindowUp() { }
    public static void UnlockLevel() { }
    public static void StarStamp1() { }
    public static void StarStamp2() { }
    public static void StarStamp3() { }
    public static void GetDiamonds() { }
    public static void GirlMove() { }
    public static void GirlEatLollipop() { }
    public static void GirlFly() { }
    public static void GirlInTeleporter() { }
    public static void GirlOutTeleporter() { }
}
